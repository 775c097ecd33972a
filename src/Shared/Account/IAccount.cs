namespace Eightfold;

/// <summary>A player's account, as seen by the rules that client and server share. Both keep the same records.</summary>
public interface IAccount
{
    /// <summary>Returns a record to read and change. Call it each time instead of keeping the record, which may be replaced.</summary>
    T Get<T>() where T : class, new();

    /// <summary>Returns the player's progress in an event.</summary>
    /// <param name="create">Creates the progress of a player who has just joined.</param>
    object Get(GameEventType eventType, Func<object> create);

    /// <summary>Returns one of several records of the same type, such as the progress in the land of each hero.</summary>
    object Get(PlayerDataType dataType, Func<object> create);

    /// <summary>Number of purchases by all players of the server in one season of an event, by pack id.</summary>
    Dictionary<int, int> GetServerPurchases(GameEventType eventType, int season);
}

/// <summary>Shortcuts to the records that most rules need.</summary>
public static class AccountExtensions
{
    extension(IAccount account)
    {
        public PlayerBasicInfo Info => account.Get<PlayerBasicInfo>();

        public PlayerHeroes Heroes => account.Get<PlayerHeroes>();

        public PlayerInventory Bag => account.Get<PlayerInventory>();

        public PlayerPets Pets => account.Get<PlayerPets>();
    }
}
