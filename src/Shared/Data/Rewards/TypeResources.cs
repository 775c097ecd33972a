namespace Eightfold;

/// <summary>Kinds of resources: everything that can be won, owned or paid.</summary>
public enum TypeResources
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
    RandomFragment,
    RandomItem,
    ItemSelect,
    ChestItem,
    CostumeFragment,
    Avatar,
    Pet,
    PetEgg,
    FoodPet,
    EventExpeditionMap,
    EventExpeditionMapRandom,
}
