#pragma once

// The settings that a service provides, as JSON texts. Each schema has groups of items with a label key, a type, limits
// ("constrants") and a default value; the other texts give the labels.

extern const char provision_sg[]; ///< of the whole service
extern const char provision_tenant[];
extern const char provision_sg_en[];
extern const char provision_sg_zh_CN[];
extern const char provision_tenant_en[];
extern const char provision_tenant_zh_CN[];
