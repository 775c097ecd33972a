using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Pets without a hero, pet eggs and pet food.</summary>
[StoredAs("PlayerPets")]
public sealed class PlayerPets
{
    [JsonProperty("1")]
    public List<Pet> UnassignedPets { get; set; } = [];

    [JsonProperty("2")]
    public Dictionary<int, int> PetEggs { get; set; } = [];

    /// <summary>Number of capacity expansions.</summary>
    [JsonProperty("3")]
    public int ExpansionCount { get; set; }

    [JsonProperty("4")]
    public Dictionary<int, int> PetFood { get; set; } = [];

    /// <summary>Number of eggs or food items.</summary>
    public int GetCount(ResourceType type, int id) => (type == ResourceType.PetEgg ? PetEggs : PetFood).GetValueOrDefault(id);

    /// <summary>Adds or removes eggs and food, without raising a notification.</summary>
    public void Change(ResourceType type, int id, long change)
    {
        if (type == ResourceType.PetEgg) PetEggs.ChangeCount(id, change);
        else if (type == ResourceType.FoodPet) PetFood.ChangeCount(id, change);
    }
}
