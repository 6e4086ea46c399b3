#pragma once

/// Registers every type that crosses threads in a signal of the client under the names that the signals use. To be
/// called before the first connection.
void registerMetaTypes();
