using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The pets that go with no hero, the eggs and the food.</summary>
public sealed class PlayerPets : IRewardReceiver, ICostDeduct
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

    public void AddPets(List<Pet> pets)
    {
        foreach (var pet in pets)
            if (!AllPets.Exists(known => known.UId == pet.UId))
                AllPets.Add(pet);
    }

    /// <summary>A pet itself comes from the server, with the whole collection.</summary>
    public void AddResource(Resource resource) => throw new NotImplementedException();

    public void SubResource(Resource resource) => throw new NotImplementedException();
}
