namespace Eightfold;

/// <summary>
/// Gives the shared rules access to the client's copy of the account. A part that hasn't been received yet is replaced
/// by an empty object, which isn't stored, so changes to it are lost.
/// </summary>
internal sealed class ClientAccount(IReadOnlyDictionary<Type, object?> parts, IReadOnlyDictionary<PlayerDataType, PlayerLand> lands) : IAccount
{
    public T Get<T>() where T : class, new() => (T?)parts.GetValueOrDefault(typeof(T)) ?? new T();

    public object Get(GameEventType eventType, Func<object> create) => DataAccountPlayer.PlayerEvents.GetValueOrDefault(eventType) ?? create();

    public object Get(PlayerDataType part, Func<object> create) => lands.TryGetValue(part, out var land) ? land : create();

    public Dictionary<int, int> GetServerPurchases(GameEventType eventType, int season) => DataAccountPlayer.ServerWidePurchases;
}
