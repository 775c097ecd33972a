using R3;

namespace Eightfold;

/// <summary>
/// Observable account values for screens. The object stays the same when the account record is replaced, so subscribers
/// get all later changes.
/// </summary>
public sealed class ReactivePlayerInfo(PlayerBasicInfo basicInfo) : IPlayerInfoListener
{
    private readonly Dictionary<MoneyType, ReactiveProperty<long>> _moneyByType = [];

    public ReactiveProperty<int> Level { get; } = new(basicInfo.Level);

    public ReactiveProperty<int> Avatar { get; } = new(basicInfo.AvatarId);

    public ReactiveProperty<string> AccountName { get; } = new(basicInfo.Name);

    public ReactiveProperty<long> MaxStamina { get; } = new(basicInfo.GetMaxStamina());

    /// <summary>Increases with the VIP level.</summary>
    public ReactiveProperty<long> MaxArenaTickets { get; } = new(basicInfo.MaxArenaTickets(DataAccountPlayer.Rules));

    public ReactiveProperty<long> Gold => GetReactiveMoney(MoneyType.Gold);

    public ReactiveProperty<long> Gem => GetReactiveMoney(MoneyType.Gem);

    public ReactiveProperty<long> Stamina => GetReactiveMoney(MoneyType.Stamina);

    /// <summary>Returns the observable amount of a currency. It is always the same object for the same currency.</summary>
    public ReactiveProperty<long> GetReactiveMoney(MoneyType type)
    {
        if (!_moneyByType.TryGetValue(type, out var money))
            _moneyByType[type] = money = new ReactiveProperty<long>(DataAccountPlayer.Account.Info.GetMoney(type));
        return money;
    }

    /// <summary>Updates all values from a new or changed record.</summary>
    public void OnInfoChanged(PlayerBasicInfo basicInfo)
    {
        Level.Value = basicInfo.Level;
        Avatar.Value = basicInfo.AvatarId;
        AccountName.Value = basicInfo.Name;
        MaxStamina.Value = basicInfo.GetMaxStamina();
        MaxArenaTickets.Value = basicInfo.MaxArenaTickets(DataAccountPlayer.Rules);
        foreach (var (type, money) in _moneyByType) money.Value = basicInfo.GetMoney(type);
    }
}
