namespace Eightfold;

/// <summary>Announces a new basic move of a hero.</summary>
public sealed class NewMovePopup : NewsPopup
{
    private Action? _onClosed;

    /// <summary>Called once, after the popup was closed.</summary>
    public Action? OnClosed { get => _onClosed; set => _onClosed = value; }

    protected override bool PausesGame => true;

    public void Show(int heroId, Sprite? actionIcon, string actionName) =>
        Announce(SoundType.UnlockedSkill, actionIcon, "action_unlocked", actionName, HeroProfile.Of(heroId).GetLocalizedName());

    protected internal override void OnAfterClose() => TakeCallback(ref _onClosed)?.Invoke();
}
