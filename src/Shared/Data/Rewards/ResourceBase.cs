using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Identifies a currency or item by its kind and id.</summary>
public abstract class ResourceBase
{
    [JsonProperty("0")]
    public ResourceType Type { get; set; }

    /// <summary>Within the type: a <see cref="MoneyType"/> for money, else the id of an item, hero, pet, costume or avatar.</summary>
    [JsonProperty("1")]
    public int Id { get; set; } = -1;
}
