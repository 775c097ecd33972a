/*
 * Stores a dictionary in JSON as an object with two parallel lists, "keys" and "values", and
 * rebuilds it from them. The converter handles the closed dictionary types through a non-generic
 * interface, and each dictionary does the typed work itself. Serialising the lists rather than the
 * dictionary keeps the converter from calling itself endlessly.
 */
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Dictionary that is serialised as a list of keys and a list of values in the same order, for formats without dictionaries.</summary>
[JsonConverter(typeof(SerializableDictionaryConverter))]
public class SerializableDictionary<TKey, TValue> : Dictionary<TKey, TValue>, ISerializableDictionary where TKey : notnull
{
    /// <summary>Formats the entries as "key:value&amp;key:value".</summary>
    public override string ToString() => Count == 0 ? "Empty!" : string.Join('&', this.Select(pair => $"{pair.Key}:{pair.Value}"));

    void ISerializableDictionary.Write(JsonWriter writer, JsonSerializer serializer) => serializer.Serialize(writer, new Lists([.. Keys], [.. Values]));

    void ISerializableDictionary.Read(JsonReader reader, JsonSerializer serializer)
    {
        var (keys, values) = serializer.Deserialize<Lists>(reader)!;
        // Two missing lists count as equal and give an empty dictionary. If only one is missing,
        // this throws even when the other is empty, since null differs from 0.
        if (keys?.Count != values?.Count)
            throw new JsonSerializationException(
                $"there are {keys?.Count ?? 0} keys and {values?.Count ?? 0} values after deserialization. "
                + "Make sure that both key and value types are serializable.");
        for (var i = 0; i < keys?.Count; i++)
            if (!TryAdd(keys[i], values![i]))
                throw new JsonSerializationException($"the key {keys[i]} comes twice");
    }

    private sealed record Lists([property: JsonProperty("keys")] List<TKey>? Keys, [property: JsonProperty("values")] List<TValue>? Values);
}

public sealed class DictionaryOfStringAndString : SerializableDictionary<string, string>;

public sealed class DictionaryOfNumberAndNumber : SerializableDictionary<int, int>;

internal interface ISerializableDictionary
{
    void Write(JsonWriter writer, JsonSerializer serializer);

    void Read(JsonReader reader, JsonSerializer serializer);
}

internal sealed class SerializableDictionaryConverter : JsonConverter
{
    public override bool CanConvert(Type type) => type.IsAssignableTo(typeof(ISerializableDictionary));

    public override void WriteJson(JsonWriter writer, object? map, JsonSerializer serializer) => ((ISerializableDictionary)map!).Write(writer, serializer);

    public override object? ReadJson(JsonReader reader, Type type, object? existing, JsonSerializer serializer)
    {
        if (reader.TokenType == JsonToken.Null) return null;
        // Creates the requested type, so a subclass comes back as itself; it needs a public
        // parameterless constructor. An existing dictionary is replaced, not merged.
        var map = (ISerializableDictionary)Activator.CreateInstance(type)!;
        map.Read(reader, serializer);
        return map;
    }
}
