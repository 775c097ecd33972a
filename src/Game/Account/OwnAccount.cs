namespace Eightfold;

/// <summary>
/// Gives the shared rules access to the client's copy of the account. A part that hasn't been received yet is replaced
/// by an empty object, which isn't stored, so changes to it are lost.
/// </summary>
internal sealed class OwnAccount(IReadOnlyDictionary<Type, object?> parts, IReadOnlyDictionary<PlayerDataType, PlayerLand> lands) : IAccount
{
    public T Get<T>() where T : class, new() => (T?)parts.GetValueOrDefault(typeof(T)) ?? new T();

    public object Get(GameEventType live, Func<object> begin) => DataAccountPlayer.PlayerEvents.GetValueOrDefault(live) ?? begin();

    public object Get(PlayerDataType part, Func<object> begin) => lands.TryGetValue(part, out var land) ? land : begin();

    public Dictionary<int, int> BoughtByAll(GameEventType live, int season) => DataAccountPlayer.BoughtByAll;
}
