namespace Eightfold;

/// <summary>A hero has a new move.</summary>
public sealed class ModuleUIUnlockBasicAction : NewsPopup
{
    private Action? _closingPopUp;

    /// <summary>Run once, after it was closed.</summary>
    public Action? ClosingPopUp { get => _closingPopUp; set => _closingPopUp = value; }

    protected override bool PausesGame => true;

    public void Show(int heroId, Sprite? iconAction, string actionName) =>
        Tell(TypeSoundSE.UnlockedSkill, iconAction, "action_unlocked", actionName, HeroBannerInfo.Of(heroId).GetHeroNameLocalized());

    protected internal override void OnAfterClose() => Take(ref _closingPopUp)?.Invoke();
}
