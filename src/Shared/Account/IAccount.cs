namespace Eightfold;

/// <summary>An account as its rules see it: client and server keep the same records.</summary>
public interface IAccount
{
    /// <summary>A record to read and to change. Ask for it each time: it may be replaced whole.</summary>
    T Get<T>() where T : class, new();

    /// <summary>How the player stands in an event.</summary>
    /// <param name="begin">How he does who has just joined.</param>
    object Get(GameEventType live, Func<object> begin);

    /// <summary>The same for parts of which there are several of one kind, as for the lands of the heroes.</summary>
    object Get(PlayerDataType part, Func<object> begin);

    /// <summary>How often each pack was bought in a season of an event, by all players together.</summary>
    Dictionary<int, int> BoughtByAll(GameEventType live, int season);
}

/// <summary>The parts that most rules are about.</summary>
public static class AccountParts
{
    extension(IAccount account)
    {
        public PlayerBasicInfo Info => account.Get<PlayerBasicInfo>();

        public PlayerHeroes Heroes => account.Get<PlayerHeroes>();

        public PlayerInventory Bag => account.Get<PlayerInventory>();

        public PlayerPets Pets => account.Get<PlayerPets>();
    }
}
