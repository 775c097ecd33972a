namespace Eightfold;

/// <summary>The kinds of what can be won, owned and paid.</summary>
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
