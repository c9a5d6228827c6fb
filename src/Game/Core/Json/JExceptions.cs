namespace NorPlugin.Data.Json;

using System.Text.Json;

public sealed class JInvalidTypeException(string message) : JsonException(message);

public sealed class JIndexOutOfRangeException(int index, int count, string? name)
    : JsonException($"Index {index} out of array range! (count={count},name=\"{name}\")");
