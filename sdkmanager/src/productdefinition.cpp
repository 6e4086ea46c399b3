#include "productdefinition.h"

#include "qorjson.h"

namespace QORCLOUD {

namespace {

/// "DeviceType" and "DeviceModel" name a product. "ModelInput", "OS" and "GuiSDK" only describe it. The service knows
/// the models by these very spellings.
constexpr char PRODUCT_DEFINITION[] = R"json(
[
    // Our own products with the engine QV, room devices among them
    {"DeviceType": "QCD", "ModelInput": "CONFIG", "DeviceModel": "WINDOWS", "OS": "WINDOWS",
     "AVEngine": ["QV"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "QCD", "ModelInput": "OS", "DeviceModel": "MAC", "OS": "MAC",
     "AVEngine": ["QV"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "QCD", "ModelInput": "CONFIG", "DeviceModel": "WINDOWS_CP", "OS": "WINDOWS",
     "AVEngine": ["QV"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "QCM", "ModelInput": "OS", "DeviceModel": "ANDROID", "OS": "ANDROID",
     "AVEngine": ["QV"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "QCM", "ModelInput": "OS", "DeviceModel": "IOS", "OS": "IOS",
     "AVEngine": ["QV"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "QRD", "ModelInput": "OS", "DeviceModel": "WINDOWS", "OS": "WINDOWS",
     "AVEngine": ["QV"], "UIType": "CUSTOMIZE", "GuiSDK": "FALSE", "DefaultDeviceName": "QRD-WINDOWS"},
    {"DeviceType": "QR", "ModelInput": "HW", "DeviceModel": "710E", "OS": "WINDOWS",
     "AVEngine": ["QV", "JC"], "UIType": "CUSTOMIZE", "GuiSDK": "FALSE", "DefaultDeviceName": "QR710E Room"},
    {"DeviceType": "QR", "ModelInput": "HW", "DeviceModel": "700E", "OS": "WINDOWS",
     "AVEngine": ["QV", "JC"], "UIType": "CUSTOMIZE", "GuiSDK": "FALSE", "DefaultDeviceName": "QR700E Room"},
    {"DeviceType": "QR", "ModelInput": "HW", "DeviceModel": "500E", "OS": "WINDOWS",
     "AVEngine": ["QV", "JC"], "UIType": "CUSTOMIZE", "GuiSDK": "FALSE", "DefaultDeviceName": "QR500E Room"},
    {"DeviceType": "QR", "ModelInput": "HW", "DeviceModel": "300", "OS": "ANDROID",
     "AVEngine": ["QV"], "UIType": "CUSTOMIZE", "GuiSDK": "FALSE", "DefaultDeviceName": "QR300 Room"},
    // Customised products with the engine JC
    {"DeviceType": "JCD", "ModelInput": "OS", "DeviceModel": "WINDOWS_CP", "OS": "WINDOWS",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "JCD", "ModelInput": "OS", "DeviceModel": "MAC_CP", "OS": "MAC",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "JCM", "ModelInput": "OS", "DeviceModel": "ANDROID_CP", "OS": "ANDROID",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "JCM", "ModelInput": "OS", "DeviceModel": "IOS_CP", "OS": "IOS",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    // ... on UOS
    {"DeviceType": "JCD", "ModelInput": "OS", "DeviceModel": "UOS_CP_x86_64", "OS": "UOS",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "JCD", "ModelInput": "OS", "DeviceModel": "UOS_CP_mips64", "OS": "UOS",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "JCD", "ModelInput": "OS", "DeviceModel": "UOS_CP_aarch64", "OS": "UOS",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "JCD", "ModelInput": "OS", "DeviceModel": "UOS_CP_loogarch64", "OS": "UOS",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "JCD", "ModelInput": "OS", "DeviceModel": "UOS_CP_sw64", "OS": "UOS",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    // ... on Kylin
    {"DeviceType": "JCD", "ModelInput": "OS", "DeviceModel": "KYLIN_CP_x86_64", "OS": "KYLIN",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "JCD", "ModelInput": "OS", "DeviceModel": "KYLIN_CP_mips64", "OS": "KYLIN",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "JCD", "ModelInput": "OS", "DeviceModel": "KYLIN_CP_aarch64", "OS": "KYLIN",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "JCD", "ModelInput": "OS", "DeviceModel": "KYLIN_CP_loogarch64", "OS": "KYLIN",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "JCD", "ModelInput": "OS", "DeviceModel": "KYLIN_CP_sw64", "OS": "KYLIN",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    // Standard products with the engine JC, beside the enterprise app
    {"DeviceType": "JCD", "ModelInput": "OS", "DeviceModel": "WINDOWS", "OS": "WINDOWS",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "JCD", "ModelInput": "OS", "DeviceModel": "MAC", "OS": "MAC",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "JCM", "ModelInput": "OS", "DeviceModel": "ANDROID", "OS": "ANDROID",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "JCM", "ModelInput": "OS", "DeviceModel": "IOS", "OS": "IOS",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    // ... on UOS
    {"DeviceType": "JCD", "ModelInput": "OS", "DeviceModel": "UOS_x86_64", "OS": "UOS",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "JCD", "ModelInput": "OS", "DeviceModel": "UOS_mips64", "OS": "UOS",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "JCD", "ModelInput": "OS", "DeviceModel": "UOS_aarch64", "OS": "UOS",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "JCD", "ModelInput": "OS", "DeviceModel": "UOS_loogarch64", "OS": "UOS",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "JCD", "ModelInput": "OS", "DeviceModel": "UOS_sw64", "OS": "UOS",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    // ... on Kylin
    {"DeviceType": "JCD", "ModelInput": "OS", "DeviceModel": "KYLIN_x86_64", "OS": "KYLIN",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "JCD", "ModelInput": "OS", "DeviceModel": "KYLIN_mips64", "OS": "KYLIN",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "JCD", "ModelInput": "OS", "DeviceModel": "KYLIN_aarch64", "OS": "KYLIN",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "JCD", "ModelInput": "OS", "DeviceModel": "KYLIN_loogarch64", "OS": "KYLIN",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "JCD", "ModelInput": "OS", "DeviceModel": "KYLIN_sw64", "OS": "KYLIN",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    // Our own products with the engine QC
    {"DeviceType": "YCD", "ModelInput": "OS", "DeviceModel": "WINDOWS", "OS": "WINDOWS",
     "AVEngine": ["QC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "YCD", "ModelInput": "OS", "DeviceModel": "MAC", "OS": "MAC",
     "AVEngine": ["QC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "YCD", "ModelInput": "OS", "DeviceModel": "UOS", "OS": "UOS",
     "AVEngine": ["QC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "YCM", "ModelInput": "OS", "DeviceModel": "ANDROID", "OS": "ANDROID",
     "AVEngine": ["QC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "YCM", "ModelInput": "OS", "DeviceModel": "IOS", "OS": "IOS",
     "AVEngine": ["QC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    // Public SDK: engine QV
    {"DeviceType": "QDKS", "ModelInput": "OS", "DeviceModel": "WINDOWS", "OS": "",
     "AVEngine": ["QV"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "QDKS", "ModelInput": "OS", "DeviceModel": "MAC", "OS": "",
     "AVEngine": ["QV"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "QMKS", "ModelInput": "OS", "DeviceModel": "ANDROID", "OS": "",
     "AVEngine": ["QV"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "QMKS", "ModelInput": "OS", "DeviceModel": "IOS", "OS": "",
     "AVEngine": ["QV"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    // Public SDK: engine JC, customised
    {"DeviceType": "JDKC", "ModelInput": "OS", "DeviceModel": "WINDOWS_CP", "OS": "",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "JDKC", "ModelInput": "OS", "DeviceModel": "MAC_CP", "OS": "",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "JDKC", "ModelInput": "OS", "DeviceModel": "UOS_CP_x86_64", "OS": "",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "JDKC", "ModelInput": "OS", "DeviceModel": "UOS_CP_mips64", "OS": "",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "JDKC", "ModelInput": "OS", "DeviceModel": "UOS_CP_aarch64", "OS": "",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "JDKC", "ModelInput": "OS", "DeviceModel": "UOS_CP_loogarch64", "OS": "",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "JDKC", "ModelInput": "OS", "DeviceModel": "UOS_CP_sw64", "OS": "",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "JDKC", "ModelInput": "OS", "DeviceModel": "KYLIN_CP_x86_64", "OS": "",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "JDKC", "ModelInput": "OS", "DeviceModel": "KYLIN_CP_mips64", "OS": "",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "JDKC", "ModelInput": "OS", "DeviceModel": "KYLIN_CP_aarch64", "OS": "",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "JDKC", "ModelInput": "OS", "DeviceModel": "KYLIN_CP_loogarch64", "OS": "",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "JDKC", "ModelInput": "OS", "DeviceModel": "KYLIN_CP_sw64", "OS": "",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "JMKC", "ModelInput": "OS", "DeviceModel": "ANDROID_CP", "OS": "",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    {"DeviceType": "JMKC", "ModelInput": "OS", "DeviceModel": "IOS_CP", "OS": "",
     "AVEngine": ["JC"], "UIType": "CUSTOMIZE", "GuiSDK": "TRUE"},
    // Public SDK: engine JC, standard
    {"DeviceType": "JDKS", "ModelInput": "OS", "DeviceModel": "WINDOWS", "OS": "",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "JDKS", "ModelInput": "OS", "DeviceModel": "MAC", "OS": "",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "JDKS", "ModelInput": "OS", "DeviceModel": "UOS_x86_64", "OS": "",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "JDKS", "ModelInput": "OS", "DeviceModel": "UOS_mips64", "OS": "",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "JDKS", "ModelInput": "OS", "DeviceModel": "UOS_aarch64", "OS": "",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "JDKS", "ModelInput": "OS", "DeviceModel": "UOS_loogarch64", "OS": "",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "JDKS", "ModelInput": "OS", "DeviceModel": "UOS_sw64", "OS": "",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "JDKS", "ModelInput": "OS", "DeviceModel": "KYLIN_x86_64", "OS": "",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "JDKS", "ModelInput": "OS", "DeviceModel": "KYLIN_mips64", "OS": "",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "JDKS", "ModelInput": "OS", "DeviceModel": "KYLIN_aarch64", "OS": "",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "JDKS", "ModelInput": "OS", "DeviceModel": "KYLIN_loogarch64", "OS": "",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "JDKS", "ModelInput": "OS", "DeviceModel": "KYLIN_sw64", "OS": "",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "JMKS", "ModelInput": "OS", "DeviceModel": "ANDROID", "OS": "",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"},
    {"DeviceType": "JMKS", "ModelInput": "OS", "DeviceModel": "IOS", "OS": "",
     "AVEngine": ["JC"], "UIType": "STANDARD", "GuiSDK": "FALSE"}
]
)json";

} // namespace

nlohmann::json getProductJson(const std::string& device_type, const std::string& device_model)
{
    static const auto& g_json_product_definition =
        *new nlohmann::json(nlohmann::json::parse(PRODUCT_DEFINITION, nullptr, false, true));
    for (const auto& product : g_json_product_definition) {
        if (Qor::Json::text(product, "DeviceType") == device_type &&
            Qor::Json::text(product, "DeviceModel") == device_model) {
            return product;
        }
    }
    return {};
}

bool isRoomDevice(const std::string& device_type)
{
    return device_type == "QR" || device_type == "QRD";
}

} // namespace QORCLOUD
