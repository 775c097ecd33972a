using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A map whose pairs are stored as a list of keys and one of values, in their order: for files that hold no maps.</summary>
[JsonConverter(typeof(StoredPairs))]
public class SerializableDictionary<TKey, TValue> : Dictionary<TKey, TValue>, IStoredPairs where TKey : notnull
{
    /// <summary>"key:value&amp;key:value".</summary>
    public override string ToString() => Count == 0 ? "Empty!" : string.Join('&', this.Select(pair => $"{pair.Key}:{pair.Value}"));

    void IStoredPairs.Write(JsonWriter writer, JsonSerializer serializer) => serializer.Serialize(writer, new Lists([.. Keys], [.. Values]));

    void IStoredPairs.Read(JsonReader reader, JsonSerializer serializer)
    {
        var (keys, values) = serializer.Deserialize<Lists>(reader)!;
        if (keys?.Count != values?.Count)
            throw new JsonSerializationException(
                $"there are {keys?.Count ?? 0} keys and {values?.Count ?? 0} values after deserialization. Make sure that both key and value types are serializable.");
        for (var i = 0; i < keys?.Count; i++)
            if (!TryAdd(keys[i], values![i]))
                throw new JsonSerializationException($"the key {keys[i]} comes twice");
    }

    private sealed record Lists([property: JsonProperty("keys")] List<TKey>? Keys, [property: JsonProperty("values")] List<TValue>? Values);
}

public sealed class DictionaryOfStringAndString : SerializableDictionary<string, string>;

public sealed class DictionaryOfNumberAndNumber : SerializableDictionary<int, int>;

internal interface IStoredPairs
{
    void Write(JsonWriter writer, JsonSerializer serializer);

    void Read(JsonReader reader, JsonSerializer serializer);
}

internal sealed class StoredPairs : JsonConverter
{
    public override bool CanConvert(Type type) => type.IsAssignableTo(typeof(IStoredPairs));

    public override void WriteJson(JsonWriter writer, object? map, JsonSerializer serializer) => ((IStoredPairs)map!).Write(writer, serializer);

    public override object? ReadJson(JsonReader reader, Type type, object? before, JsonSerializer serializer)
    {
        if (reader.TokenType == JsonToken.Null) return null;
        var map = (IStoredPairs)Activator.CreateInstance(type)!;
        map.Read(reader, serializer);
        return map;
    }
}
