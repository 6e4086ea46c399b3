/*
 * For each of three helpers, the preprocessor takes the header if the include path has it, and
 * otherwise declares a struct of the same name whose calls keep nothing and return empty results,
 * so callers compile unchanged.
 */
#pragma once

// What stands in for the tools until they are there. To be removed then.

#include <QString>

#if __has_include("tools/aes/aestool.h")
#include "tools/aes/aestool.h"
#else
struct AESTool
{
    static QString AesEncrypt(const QString&, const QString&, int) { return {}; }
    static QString AesDecrypt(const QString&, const QString&) { return {}; }
};
#endif

#if __has_include("tools/wqfiletool.h")
#include "tools/wqfiletool.h"
#else
struct WqFileTool
{
    static WqFileTool* Instance()
    {
        static WqFileTool tool;
        return &tool;
    }
    // Gives an empty string even after a write to the same path, so an empty result must be taken
    // as nothing stored.
    QString readFileByBin(const QString&) { return {}; }
    void writeFileByBin(const QString&, const QString&) {}
};
#endif

#if __has_include("common/wqhttpclient.h")
#include "common/wqhttpclient.h"
#else
struct WqHttpClient
{
    static QString getByUID(const QString&, const QString&, const QString&) { return {}; }
};
#endif
