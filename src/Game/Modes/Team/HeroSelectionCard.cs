/*
 * Shows one hero of the player and reports clicks through Pressed, handing over itself so that the
 * listener can read Hero. Content and selection are separate: Show fills in the hero's data,
 * SetSelected the frame, the raised position and the label. A click doesn't select the card by
 * itself; the owner decides and calls SetSelected.
 */
namespace Eightfold;

/// <summary>Selectable hero card with level, experience and combat power.</summary>
public sealed class HeroSelectionCard : SceneComponent
{
    /// <summary>How far a selected card is raised, in pixels.</summary>
    private const float SelectedOffset = 14;

    /// <summary>
    /// Null until the first Show, so the owner has to fill the card before it can be clicked.
    /// </summary>
    public PlayerHero Hero { get; private set; } = null!;

    /// <summary>
    /// Read at the time of the click, so it can be set or replaced after creation. Without a
    /// listener, a click does nothing.
    /// </summary>
    public Action<HeroSelectionCard>? Pressed { get; set; }

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private UiTransform Body { get; set; } = null!;
    [FromTemplate] private Image Portrait { get; set; } = null!;
    [FromTemplate] private SceneObject SelectionFrame { get; set; } = null!;
    [FromTemplate] private Image Glow { get; set; } = null!;
    [FromTemplate] private Text HeroName { get; set; } = null!;
    [FromTemplate] private Text Level { get; set; } = null!;
    [FromTemplate] private Text Power { get; set; } = null!;
    [FromTemplate] private ProgressBar Experience { get; set; } = null!;

    /// <summary>Label at the card's upper edge.</summary>
    [FromTemplate] private SceneObject TopLabel { get; set; } = null!;

    [FromTemplate] private Text TopLabelText { get; set; } = null!;

    /// <summary>
    /// Leaves the selection as it was. When a card gets another hero, SetSelected has to follow, or
    /// it keeps the previous hero's frame and label.
    /// </summary>
    public void Show(PlayerHero hero)
    {
        Hero = hero;
        var profile = HeroProfile.Of(hero.HeroId);
        Portrait.Sprite = profile.SquareIcon;
        HeroName.Content = profile.GetLocalizedName();
        Level.Content = $"{hero.Level}";
        Power.Content = HeroStatCalculator.GetCombatPower(hero).Format();
        Experience.Fill = HeroLevelConfig.GetLevelProgress(hero);
        Glow.Color = HeroColorTable.Of(hero.HeroId).Fade(0.7f);
    }

    /// <param name="label">Text of the label; empty to hide it.</param>
    public void SetSelected(bool isSelected, string label)
    {
        SelectionFrame.ActiveSelf = isSelected;
        // Sets a fixed height instead of adding to it, so repeated calls don't raise the card
        // further. The X offset is kept.
        Body.ExtraOffset = Body.ExtraOffset with { Y = isSelected ? SelectedOffset : 0 };
        TopLabel.ActiveSelf = label.Length > 0;
        TopLabelText.Content = label;
    }

    protected override void OnCreated() => Button.Clicked.Add(_ => Pressed?.Invoke(this));
}
