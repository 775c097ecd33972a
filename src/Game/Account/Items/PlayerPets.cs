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

    public void AddResource(Resource resource)
    {
        // A pet itself comes with the whole collection.
        if (resource.Type == TypeResources.Pet) NetworkController.PlayerDataHandler!.GetPlayerData(PlayerDataType.PET_COLLECTION);
        else Change(resource.Type, resource.Id, resource.Value);
    }

    public void SubResource(Resource resource) => Change(resource.Type, resource.Id, -resource.Value);

    /// <summary>Adds or takes eggs and food, and tells nobody.</summary>
    public void Change(TypeResources type, int id, long change)
    {
        if (type == TypeResources.PetEgg) PetEggs.Change(id, change);
        else if (type == TypeResources.FoodPet) FoodPets.Change(id, change);
    }
}
