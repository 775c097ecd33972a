using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Eightfold.Engine;

/// <summary>A single number that applies to all indices, or a list of numbers.</summary>
[JsonConverter(typeof(Converter))]
internal sealed record Numbers(float[] Values, bool IsSingle)
{
    /// <summary>Returns the number at an index. The last number also applies beyond the end of the list.</summary>
    public float AtOrLast(int index) => Values[Math.Min(index, Values.Length - 1)];

    /// <summary>Returns the number at an index; 0 beyond the end of the list.</summary>
    public float AtOrZero(int index) => IsSingle ? Values[0] : index < Values.Length ? Values[index] : 0;

    private sealed class Converter : JsonConverter<Numbers>
    {
        public override Numbers ReadJson(JsonReader reader, Type type, Numbers? old, bool hasOld, JsonSerializer serializer)
        {
            var token = JToken.Load(reader);
            return token is JArray ? new Numbers(token.ToObject<float[]>()!, false) : new Numbers([token.ToObject<float>()], true);
        }

        public override void WriteJson(JsonWriter writer, Numbers? value, JsonSerializer serializer) => throw new NotSupportedException();
    }
}
