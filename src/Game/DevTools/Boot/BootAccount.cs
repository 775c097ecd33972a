/*
 * Keeps the account's labels and experience bar up to date by subscribing to its observable
 * values. Watch has to be called from outside, and again if the account had no observable values
 * yet; after the first success, further calls have no effect.
 */
using R3;

namespace Eightfold;

/// <summary>Name, level and currencies of the account, bound to observable values as in the game's screens.</summary>
public sealed class BootAccount : SceneComponent
{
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
        // Without this check, a second call would subscribe every label twice.
        if (_isWatching || DataAccountPlayer.Own.Info.ReactivePlayerInfo is not { } view) return;
        _isWatching = true;
        view.AccountName.Subscribe(name => PlayerName.Value = name).AddTo(this);
        view.Level.Subscribe(level => Level.Value = $"Level {level}").AddTo(this);
        view.GetReactiveMoney(MoneyType.AccountExp).Subscribe(_ => ShowExperience()).AddTo(this);
        Show(Gold, view.Gold);
        Show(Gem, view.Gem);
        Show(Stamina, view.Stamina.CombineLatest(view.MaxStamina, (held, most) => $"{held}/{most}"));
    }

    /// <summary>
    /// Reads the figures afresh from the account, since the subscription passes none on.
    /// </summary>
    private void ShowExperience()
    {
        var account = DataAccountPlayer.Own.Info;
        Experience.Value = $"{account.GetAccountExp()} / {account.GetAccountNextLevelExp()}";
        Bar.Fill = account.GetCurrentExpPercent();
    }

    /// <summary>
    /// N0 groups thousands and drops decimals; the stamina text is already a string and passes
    /// through unchanged.
    /// </summary>
    private void Show<T>(Text label, Observable<T> amount) =>
        amount.Subscribe(value => label.Value = $"{value:N0}").AddTo(this);
}
