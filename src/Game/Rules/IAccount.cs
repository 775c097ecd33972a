namespace Eightfold;

/// <summary>An account as its rules see it: the same records on both sides.</summary>
public interface IAccount
{
    PlayerBasicInfo Info { get; }

    PlayerHeroes Heroes { get; }

    PlayerInventory Bag { get; }

    PlayerPets Pets { get; }
}
