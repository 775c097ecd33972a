using System.Globalization;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using R3;

namespace Eightfold.Engine;

/// <summary>How members stand in JSON; two kinds are plainer there than in C#.</summary>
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

    protected override IValueProvider CreateMemberValueProvider(MemberInfo member) =>
        member is PropertyInfo { DeclaringType.IsValueType: false } property
            ? new Provider(PropertyAccess.Of(property))
            : base.CreateMemberValueProvider(member);

    /// <summary>A reactive value is written as what it holds.</summary>
    protected override JsonConverter? ResolveContractConverter(Type type) =>
        type.IsGenericType && type.GetGenericTypeDefinition() == typeof(ReactiveProperty<>)
            ? (JsonConverter)Activator.CreateInstance(typeof(HeldValue<>).MakeGenericType(type.GetGenericArguments()))!
            : base.ResolveContractConverter(type);

    private sealed class Provider(PropertyAccess property) : IValueProvider
    {
        public object? GetValue(object target) => property.Get(target);

        /// <summary>What refuses a value tells so as everything else that doesn't fit.</summary>
        public void SetValue(object target, object? value)
        {
            try
            {
                property.Set(target, value);
            }
            catch (Exception error)
            {
                throw new JsonSerializationException(error.Message, error);
            }
        }
    }

    private sealed class HeldValue<T> : JsonConverter<ReactiveProperty<T>>
    {
        public override void WriteJson(JsonWriter writer, ReactiveProperty<T>? property, JsonSerializer serializer) =>
            serializer.Serialize(writer, property is null ? null : property.Value);

        public override ReactiveProperty<T> ReadJson(
            JsonReader reader, Type type, ReactiveProperty<T>? existing, bool hasExisting, JsonSerializer serializer) =>
            new(serializer.Deserialize<T>(reader)!);
    }
}
