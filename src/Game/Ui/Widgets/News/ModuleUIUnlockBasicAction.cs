namespace Eightfold;

/// <summary>Announces a new basic move of a hero.</summary>
public sealed class ModuleUIUnlockBasicAction : NewsPopup
{
    private Action? _closingPopUp;

    /// <summary>Called once, after the popup was closed.</summary>
    public Action? ClosingPopUp { get => _closingPopUp; set => _closingPopUp = value; }

    protected override bool PausesGame => true;

    public void Show(int heroId, Sprite? iconAction, string actionName) =>
        Announce(TypeSoundSE.UnlockedSkill, iconAction, "action_unlocked", actionName, HeroBannerInfo.Of(heroId).GetHeroNameLocalized());

    protected internal override void OnAfterClose() => TakeCallback(ref _closingPopUp)?.Invoke();
}
