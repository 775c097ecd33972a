using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A gift in a mail, as the server sends it.</summary>
public sealed class Reward
{
    [JsonProperty("0")]
    public TypeResources Type { get; set; }

    [JsonProperty("1")]
    public int Id { get; set; }

    [JsonProperty("2")]
    public long Value { get; set; }

    [JsonProperty("3")]
    public int Data { get; set; }

    /// <param name="times">So often it is given.</param>
    public static Reward Of(Resource gift, long times = 1) => new() { Type = gift.Type, Id = gift.Id, Value = gift.Value * times };

    public Resource ConvertToResource() => new(Type, Id, Value);
}
