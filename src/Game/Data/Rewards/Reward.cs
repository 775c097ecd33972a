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

    public Resource ConvertToResource() => new(Type, Id, Value);
}
