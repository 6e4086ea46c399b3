<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>PageChatMsg</name>
    <message><source>White Board Collaborative Work</source><translation>白板协作</translation></message>
</context>
<context>
    <name>WqWhiteBoardQor</name>
    <message><source>The whiteboard could not be created.</source><translation>无法创建白板。</translation></message>
</context>
<context>
    <name>WBMainWindowCtrl</name>
    <message><source>The canvases could not be loaded.</source><translation>无法加载画布列表。</translation></message>
    <message><source>The canvas could not be added.</source><translation>无法添加画布。</translation></message>
    <message><source>The canvas could not be shown.</source><translation>无法切换画布。</translation></message>
    <message><source>The canvas could not be deleted.</source><translation>无法删除画布。</translation></message>
    <message><source>The canvas could not be cleared.</source><translation>无法清空画布。</translation></message>
    <message><source>Your change could not be shared.</source><translation>您的修改未能同步。</translation></message>
</context>
<context>
    <name>WBMainWindow</name>
    <message><source>Whiteboard</source><translation>白板</translation></message>
    <message><source>Whiteboard - %1</source><translation>白板 - %1</translation></message>
    <message><source>select</source><translation>选择</translation></message>
    <message><source>draw</source><translation>绘图</translation></message>
    <message><source>text</source><translation>文字</translation></message>
    <message><source>format</source><translation>格式</translation></message>
    <message><source>eraser</source><translation>橡皮擦</translation></message>
    <message><source>clear</source><translation>清空</translation></message>
    <message><source>Clear the whole canvas?</source><translation>清空整个画布？</translation></message>
    <message><source>All that anybody has drawn on it will be deleted.</source><translation>所有人在上面画的内容都会被删除。</translation></message>
    <message><source>file</source><translation>文件</translation></message>
    <message><source>Please select a file to open</source><translation>请选择要打开的文件</translation></message>
    <message><source>save</source><translation>保存</translation></message>
    <message><source>Show or hide the canvases</source><translation>显示或隐藏画布列表</translation></message>
    <message><source>This whiteboard has no canvas. Press + to add one.</source><translation>此白板没有画布，点击 + 添加。</translation></message>
    <message><source>The whiteboard could not be opened.</source><translation>无法打开白板。</translation></message>
    <message><source>The canvas could not be loaded.</source><translation>无法加载画布。</translation></message>
    <message><source>Please select a file path</source><translation>请选择保存位置</translation></message>
    <message><source>The picture could not be saved.</source><translation>无法保存图片。</translation></message>
    <message><source>Saved as %1</source><translation>已保存为 %1</translation></message>
    <message><source>Canvas</source><translation>画布</translation></message>
    <message><source>Canvases</source><translation>画布列表</translation></message>
</context>
<context>
    <name>WqTextItem</name>
    <message><source>Edit by double click</source><translation>双击编辑</translation></message>
</context>
<context>
    <name>CanvasListView</name>
    <message><source>new whiteboard</source><translation>新建画布</translation></message>
    <message><source>delete whiteboard</source><translation>删除画布</translation></message>
</context>
<context>
    <name>CanvasListModel</name>
    <message><source>Canvas %1</source><translation>画布 %1</translation></message>
    <message><source>Add a canvas</source><translation>添加画布</translation></message>
</context>
<context>
    <name>DrawToolPanel</name>
    <message><source>Line</source><translation>直线</translation></message>
    <message><source>Free hand</source><translation>自由绘制</translation></message>
    <message><source>Rectangle</source><translation>矩形</translation></message>
    <message><source>Oval</source><translation>椭圆</translation></message>
    <message><source>Triangle</source><translation>三角形</translation></message>
    <message><source>Arrow</source><translation>箭头</translation></message>
</context>
<context>
    <name>FormatToolPanel</name>
    <message><source>black</source><translation>黑色</translation></message>
    <message><source>brown</source><translation>棕色</translation></message>
    <message><source>Dark green</source><translation>深绿色</translation></message>
    <message><source>Grass green</source><translation>草绿色</translation></message>
    <message><source>gray</source><translation>灰色</translation></message>
    <message><source>Jade green</source><translation>翠绿色</translation></message>
    <message><source>orange</source><translation>橙色</translation></message>
    <message><source>pink</source><translation>粉红色</translation></message>
    <message><source>purple</source><translation>紫色</translation></message>
    <message><source>red</source><translation>红色</translation></message>
    <message><source>Sapphire blue</source><translation>宝蓝色</translation></message>
    <message><source>Skin colour</source><translation>肤色</translation></message>
    <message><source>Sky blue</source><translation>天蓝色</translation></message>
    <message><source>Ultramarine</source><translation>群青色</translation></message>
    <message><source>white</source><translation>白色</translation></message>
    <message><source>yellow</source><translation>黄色</translation></message>
    <message><source>font weight</source><translation>线条粗细</translation></message>
    <message><source>font </source><translation>字号</translation></message>
    <message><source>%1px</source><translation>%1px</translation></message>
</context>
<context>
    <name>WqPageControl</name>
    <message><source>pre</source><translation>上一页</translation></message>
    <message><source>next</source><translation>下一页</translation></message>
</context>
</TS>
