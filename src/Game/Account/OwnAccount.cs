namespace Eightfold;

/// <summary>The client's copy of the account, as the rules see it. A part that hasn't arrived keeps nothing: it will come with all that is in it.</summary>
internal sealed class OwnAccount : IAccount
{
    public PlayerBasicInfo Info => DataAccountPlayer.PlayerBasicInfo ?? new PlayerBasicInfo();

    public PlayerHeroes Heroes => DataAccountPlayer.PlayerHeroes ?? new PlayerHeroes();

    public PlayerInventory Bag => DataAccountPlayer.PlayerInventory ?? new PlayerInventory();

    public PlayerPets Pets => DataAccountPlayer.PlayerPets ?? new PlayerPets();
}
