/*
 * Connects the template's controls to the account's reactive values once, on creation. From then
 * on each published value rewrites its own control, so no refresh method has to be called. The
 * subscriptions are tied to this object by AddTo.
 */
using R3;

namespace Eightfold;

/// <summary>The player's avatar, name, level and experience. Updates itself when the account changes.</summary>
public sealed class ModuleItemPlayerBar : BaseSceneBehaviour
{
    [FromTemplate] private Image Avatar { get; set; } = null!;

    [FromTemplate] private Text AccountName { get; set; } = null!;

    [FromTemplate] private Text LevelTxt { get; set; } = null!;

    [FromTemplate] private ProgressBar Experience { get; set; } = null!;

    [FromTemplate] private Button AvatarButton { get; set; } = null!;

    protected override void OnCreated()
    {
        AvatarButton.Clicked.Add(_ => MainMenuCanvas.Open(PanelType.PlayerProfile));
        // Without reactive account data the controls keep the template's content, and nothing here
        // binds them later.
        if (DataAccountPlayer.Account.Info.ReactivePlayerInfo is not { } account) return;
        account.Avatar.Subscribe(id => Avatar.Sprite = IconHelper.GetAvatar(id)).AddTo(this);
        account.AccountName.Subscribe(name => AccountName.Content = name).AddTo(this);
        account.Level.Subscribe(level => LevelTxt.Content = $"{TextKeys.LEVEL.Localize()} <size=30><b>{level}</b></size>").AddTo(this);
        // The published amount is ignored; it only triggers a new calculation of the bar's
        // fraction.
        account.GetReactiveMoney(MoneyType.AccountExp)
            .Subscribe(_ => Experience.Fill = DataAccountPlayer.Account.Info.GetLevelProgress()).AddTo(this);
    }
}
