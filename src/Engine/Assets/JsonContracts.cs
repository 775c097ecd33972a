using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using R3;

namespace Eightfold.Engine;

/// <summary>Two kinds of members that are plainer in JSON than in C#.</summary>
internal sealed class JsonContracts : DefaultContractResolver
{
    /// <summary>An enumeration is written as its number, also where it is the key of a map.</summary>
    protected override JsonDictionaryContract CreateDictionaryContract(Type type)
    {
        var contract = base.CreateDictionaryContract(type);
        if (contract.DictionaryKeyType is { IsEnum: true } key)
            contract.DictionaryKeyResolver = name => Convert.ToInt64(Enum.Parse(key, name)).ToString(CultureInfo.InvariantCulture);
        return contract;
    }

    /// <summary>A reactive value is written as what it holds.</summary>
    protected override JsonConverter? ResolveContractConverter(Type type) =>
        type.IsGenericType && type.GetGenericTypeDefinition() == typeof(ReactiveProperty<>)
            ? (JsonConverter)Activator.CreateInstance(typeof(HeldValue<>).MakeGenericType(type.GetGenericArguments()))!
            : base.ResolveContractConverter(type);

    private sealed class HeldValue<T> : JsonConverter<ReactiveProperty<T>>
    {
        public override void WriteJson(JsonWriter writer, ReactiveProperty<T>? property, JsonSerializer serializer) =>
            serializer.Serialize(writer, property is null ? null : property.Value);

        public override ReactiveProperty<T> ReadJson(
            JsonReader reader, Type type, ReactiveProperty<T>? existing, bool hasExisting, JsonSerializer serializer) =>
            new(serializer.Deserialize<T>(reader)!);
    }
}
