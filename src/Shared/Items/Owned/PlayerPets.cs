using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The pets that go with no hero, the eggs and the food.</summary>
[StoredAs("PlayerPets")]
public sealed class PlayerPets
{
    [JsonProperty("1")]
    public List<Pet> AllPets { get; set; } = [];

    [JsonProperty("2")]
    public Dictionary<int, int> PetEggs { get; set; } = [];

    /// <summary>How often its room was enlarged.</summary>
    [JsonProperty("3")]
    public int Level { get; set; }

    [JsonProperty("4")]
    public Dictionary<int, int> FoodPets { get; set; } = [];

    /// <summary>Of eggs and food.</summary>
    public int GetCount(TypeResources type, int id) => (type == TypeResources.PetEgg ? PetEggs : FoodPets).GetValueOrDefault(id);

    /// <summary>Adds or takes eggs and food, and tells nobody.</summary>
    public void Change(TypeResources type, int id, long change)
    {
        if (type == TypeResources.PetEgg) PetEggs.Change(id, change);
        else if (type == TypeResources.FoodPet) FoodPets.Change(id, change);
    }
}
