<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>PageChatMsg</name>
    <message><source>White Board Collaborative Work</source><translation>白板協作</translation></message>
</context>
<context>
    <name>WqWhiteBoardQor</name>
    <message><source>The whiteboard could not be created.</source><translation>無法建立白板。</translation></message>
</context>
<context>
    <name>WBMainWindowCtrl</name>
    <message><source>The canvases could not be loaded.</source><translation>無法載入畫布清單。</translation></message>
    <message><source>The canvas could not be added.</source><translation>無法新增畫布。</translation></message>
    <message><source>The canvas could not be shown.</source><translation>無法切換畫布。</translation></message>
    <message><source>The canvas could not be deleted.</source><translation>無法刪除畫布。</translation></message>
    <message><source>The canvas could not be cleared.</source><translation>無法清空畫布。</translation></message>
    <message><source>Your change could not be shared.</source><translation>您的修改未能同步。</translation></message>
</context>
<context>
    <name>WBMainWindow</name>
    <message><source>Whiteboard</source><translation>白板</translation></message>
    <message><source>Whiteboard - %1</source><translation>白板 - %1</translation></message>
    <message><source>select</source><translation>選取</translation></message>
    <message><source>draw</source><translation>繪圖</translation></message>
    <message><source>text</source><translation>文字</translation></message>
    <message><source>format</source><translation>格式</translation></message>
    <message><source>eraser</source><translation>橡皮擦</translation></message>
    <message><source>clear</source><translation>清空</translation></message>
    <message><source>Clear the whole canvas?</source><translation>清空整個畫布？</translation></message>
    <message><source>All that anybody has drawn on it will be deleted.</source><translation>所有人在上面畫的內容都會被刪除。</translation></message>
    <message><source>file</source><translation>檔案</translation></message>
    <message><source>Please select a file to open</source><translation>請選擇要開啟的檔案</translation></message>
    <message><source>save</source><translation>儲存</translation></message>
    <message><source>Show or hide the canvases</source><translation>顯示或隱藏畫布清單</translation></message>
    <message><source>This whiteboard has no canvas. Press + to add one.</source><translation>此白板沒有畫布，按 + 新增。</translation></message>
    <message><source>The whiteboard could not be opened.</source><translation>無法開啟白板。</translation></message>
    <message><source>The canvas could not be loaded.</source><translation>無法載入畫布。</translation></message>
    <message><source>Please select a file path</source><translation>請選擇儲存位置</translation></message>
    <message><source>The picture could not be saved.</source><translation>無法儲存圖片。</translation></message>
    <message><source>Saved as %1</source><translation>已儲存為 %1</translation></message>
    <message><source>Canvas</source><translation>畫布</translation></message>
    <message><source>Canvases</source><translation>畫布清單</translation></message>
</context>
<context>
    <name>WqTextItem</name>
    <message><source>Edit by double click</source><translation>按兩下以編輯</translation></message>
</context>
<context>
    <name>CanvasListView</name>
    <message><source>new whiteboard</source><translation>新增畫布</translation></message>
    <message><source>delete whiteboard</source><translation>刪除畫布</translation></message>
</context>
<context>
    <name>CanvasListModel</name>
    <message><source>Canvas %1</source><translation>畫布 %1</translation></message>
    <message><source>Add a canvas</source><translation>新增畫布</translation></message>
</context>
<context>
    <name>DrawToolPanel</name>
    <message><source>Line</source><translation>直線</translation></message>
    <message><source>Free hand</source><translation>手繪</translation></message>
    <message><source>Rectangle</source><translation>矩形</translation></message>
    <message><source>Oval</source><translation>橢圓</translation></message>
    <message><source>Triangle</source><translation>三角形</translation></message>
    <message><source>Arrow</source><translation>箭頭</translation></message>
</context>
<context>
    <name>FormatToolPanel</name>
    <message><source>black</source><translation>黑色</translation></message>
    <message><source>brown</source><translation>棕色</translation></message>
    <message><source>Dark green</source><translation>深綠色</translation></message>
    <message><source>Grass green</source><translation>草綠色</translation></message>
    <message><source>gray</source><translation>灰色</translation></message>
    <message><source>Jade green</source><translation>翠綠色</translation></message>
    <message><source>orange</source><translation>橙色</translation></message>
    <message><source>pink</source><translation>粉紅色</translation></message>
    <message><source>purple</source><translation>紫色</translation></message>
    <message><source>red</source><translation>紅色</translation></message>
    <message><source>Sapphire blue</source><translation>寶藍色</translation></message>
    <message><source>Skin colour</source><translation>膚色</translation></message>
    <message><source>Sky blue</source><translation>天藍色</translation></message>
    <message><source>Ultramarine</source><translation>群青色</translation></message>
    <message><source>white</source><translation>白色</translation></message>
    <message><source>yellow</source><translation>黃色</translation></message>
    <message><source>font weight</source><translation>線條粗細</translation></message>
    <message><source>font </source><translation>字級</translation></message>
    <message><source>%1px</source><translation>%1px</translation></message>
</context>
<context>
    <name>WqPageControl</name>
    <message><source>pre</source><translation>上一頁</translation></message>
    <message><source>next</source><translation>下一頁</translation></message>
</context>
</TS>
