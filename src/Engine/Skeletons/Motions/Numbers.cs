using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Eightfold.Engine;

/// <summary>One number for everything, or a list of them.</summary>
[JsonConverter(typeof(Converter))]
internal sealed record Numbers(float[] All, bool IsOne)
{
    /// <summary>The last one counts on.</summary>
    public float At(int index) => All[Math.Min(index, All.Length - 1)];

    /// <summary>What the list doesn't reach is 0.</summary>
    public float OrZero(int index) => IsOne ? All[0] : index < All.Length ? All[index] : 0;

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
