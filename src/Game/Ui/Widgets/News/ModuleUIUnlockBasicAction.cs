namespace Eightfold;

/// <summary>A hero has a new move. The game waits until it is read.</summary>
public sealed class ModuleUIUnlockBasicAction : NewsPopup
{
    private Action? _closingPopUp;

    /// <summary>Run once, after it was closed.</summary>
    public Action? ClosingPopUp { get => _closingPopUp; set => _closingPopUp = value; }

    public void Show(int heroId, Sprite? iconAction, string actionName) =>
        Tell(TypeSoundSE.UnlockedSkill, iconAction, "action_unlocked", actionName, HeroBannerInfo.Of(heroId).GetHeroNameLocalized());

    protected override void OnShow() => UtilityGame.PauseGame();

    protected internal override void OnAfterClose()
    {
        UtilityGame.UnPauseGame();
        Take(ref _closingPopUp)?.Invoke();
    }
}
