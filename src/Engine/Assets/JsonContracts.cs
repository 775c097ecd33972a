/*
 * Tells Json.NET how the types that Json reads and writes are mapped; the base class caches the
 * contract of each type. Properties of classes are read and set through PropertyAccess, and a
 * ReactiveProperty appears in the text as its bare value. A setter that throws leads to a
 * JsonSerializationException, which Json.Read turns into a ContentException that names the file.
 */
using System.Globalization;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using R3;

namespace Eightfold.Engine;

/// <summary>Simplifies enum keys and reactive properties in JSON.</summary>
internal sealed class JsonContracts : DefaultContractResolver
{
    /// <summary>Writes enum keys of a dictionary as numbers, like enum values.</summary>
    protected override JsonDictionaryContract CreateDictionaryContract(Type type)
    {
        var contract = base.CreateDictionaryContract(type);
        // Json.NET calls this resolver when writing and passes the member's name, so a member
        // equal to 3 becomes the key "3".
        if (contract.DictionaryKeyType is { IsEnum: true } key)
            contract.DictionaryKeyResolver = name => Convert.ToInt64(Enum.Parse(key, name)).ToString(CultureInfo.InvariantCulture);
        return contract;
    }

    /// <summary>
    /// Fields and the properties of structs stay with the provider of the base class.
    /// </summary>
    protected override IValueProvider CreateMemberValueProvider(MemberInfo member) =>
        member is PropertyInfo { DeclaringType.IsValueType: false } property
            ? new PropertyValueProvider(PropertyAccess.Of(property))
            : base.CreateMemberValueProvider(member);

    /// <summary>Writes a reactive property as its value.</summary>
    protected override JsonConverter? ResolveContractConverter(Type type) =>
        type.IsGenericType && type.GetGenericTypeDefinition() == typeof(ReactiveProperty<>)
            ? (JsonConverter)Activator.CreateInstance(typeof(ReactivePropertyConverter<>).MakeGenericType(type.GetGenericArguments()))!
            : base.ResolveContractConverter(type);

    private sealed class PropertyValueProvider(PropertyAccess property) : IValueProvider
    {
        public object? GetValue(object target) => property.Get(target);

        /// <summary>Throws a <see cref="JsonSerializationException"/> if the setter rejects the value, as for a value of the wrong type.</summary>
        public void SetValue(object target, object? value)
        {
            try
            {
                property.Set(target, value);
            }
            catch (Exception error)
            {
                // This constructor sets no line number, so Json.Read gets 0 and the message names
                // the file alone.
                throw new JsonSerializationException(error.Message, error);
            }
        }
    }

    private sealed class ReactivePropertyConverter<T> : JsonConverter<ReactiveProperty<T>>
    {
        public override void WriteJson(JsonWriter writer, ReactiveProperty<T>? property, JsonSerializer serializer) =>
            serializer.Serialize(writer, property is null ? null : property.Value);

        /// <summary>
        /// Creates a new property and ignores the existing one, so subscriptions to the old one
        /// don't carry over.
        /// </summary>
        public override ReactiveProperty<T> ReadJson(
            JsonReader reader, Type type, ReactiveProperty<T>? existing, bool hasExisting, JsonSerializer serializer) =>
            new(serializer.Deserialize<T>(reader)!);
    }
}
