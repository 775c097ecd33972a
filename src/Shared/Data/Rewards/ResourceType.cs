namespace Eightfold;

/// <summary>Kinds of resources: everything that can be won, owned or paid.</summary>
public enum ResourceType
{
    None,
    Hero,
    Money,
    HeroExp,
    Equipment,
    Rune,
    EquipmentFragment,
    RuneFragment,
    EnhanceCrystal,
    Costume,

    /// <summary>Fragments that combine into a random item.</summary>
    RandomFragment,

    /// <summary>Item that is drawn from a loot table when the player gets it.</summary>
    RandomItem,

    /// <summary>Item that the player exchanges for rewards of their choice.</summary>
    ItemSelect,

    /// <summary>Chest in the bag, which the player opens.</summary>
    ChestItem,
    CostumeFragment,
    Avatar,
    Pet,
    PetEgg,

    /// <summary>Food for pets.</summary>
    FoodPet,

    /// <summary>Map of the expedition event.</summary>
    EventExpeditionMap,

    /// <summary>Map of the expedition event whose land is drawn when the player gets it.</summary>
    EventExpeditionMapRandom,
}
