/*
 * Binds the labels and the experience bar to the account's observable values, so that they follow
 * later changes by themselves. Watch may be called after each account answer: it does nothing
 * until the observable values exist, then subscribes once. The subscriptions are tied to this
 * component.
 */
using R3;

namespace Eightfold;

/// <summary>Name, level and currencies of the account, bound to observable values as in the game's screens.</summary>
public sealed class AccountSummary : SceneComponent
{
    /// <summary>
    /// Set only once the values were found, so an early call to Watch can be repeated.
    /// </summary>
    private bool _isWatching;

    [FromTemplate] private Text PlayerName { get; set; } = null!;

    [FromTemplate] private Text Level { get; set; } = null!;

    [FromTemplate] private Text Experience { get; set; } = null!;

    [FromTemplate] private ProgressBar Bar { get; set; } = null!;

    [FromTemplate] private Text Gold { get; set; } = null!;

    [FromTemplate] private Text Gem { get; set; } = null!;

    [FromTemplate] private Text Stamina { get; set; } = null!;

    public void Watch()
    {
        if (_isWatching || DataAccountPlayer.Account.Info.ReactivePlayerInfo is not { } reactiveInfo) return;
        _isWatching = true;
        reactiveInfo.AccountName.Subscribe(name => PlayerName.Content = name).AddTo(this);
        reactiveInfo.Level.Subscribe(level => Level.Content = $"Level {level}").AddTo(this);
        // The new amount only serves as a signal, because text and bar also need figures that
        // depend on the level.
        reactiveInfo.GetReactiveMoney(MoneyType.AccountExp).Subscribe(_ => ShowExperience()).AddTo(this);
        Show(Gold, reactiveInfo.Gold);
        Show(Gem, reactiveInfo.Gem);
        // Emits when either value changes, once both are known.
        Show(Stamina, reactiveInfo.Stamina.CombineLatest(reactiveInfo.MaxStamina, (current, max) => $"{current}/{max}"));
    }

    private void ShowExperience()
    {
        var account = DataAccountPlayer.Account.Info;
        Experience.Content = $"{account.GetAccountExp()} / {account.GetExpForNextLevel()}";
        Bar.Fill = account.GetLevelProgress();
    }

    private void Show<T>(Text label, Observable<T> amount) =>
        amount.Subscribe(value => label.Content = $"{value:N0}").AddTo(this);
}
