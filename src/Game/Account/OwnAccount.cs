namespace Eightfold;

/// <summary>The client's copy of the account, as the rules see it. A part that hasn't arrived keeps nothing: it will come with all that is in it.</summary>
internal sealed class OwnAccount(IReadOnlyDictionary<Type, object?> parts, IReadOnlyDictionary<PlayerDataType, PlayerLand> lands) : IAccount
{
    public T Get<T>() where T : class, new() => (T?)parts.GetValueOrDefault(typeof(T)) ?? new T();

    public object Get(GameEventType live, Func<object> begin) => DataAccountPlayer.PlayerEvents.GetValueOrDefault(live) ?? begin();

    public object Get(PlayerDataType part, Func<object> begin) => lands.TryGetValue(part, out var land) ? land : begin();

    public Dictionary<int, int> BoughtByAll(GameEventType live, int season) => DataAccountPlayer.BoughtByAll;
}
