using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The season pass that leads to DeraZududed.</summary>
public sealed class PlayerDeraZududedPass : EventWithNews
{
    [JsonProperty("4")]
    public bool IsPurchasePremium { get; set; }
}
