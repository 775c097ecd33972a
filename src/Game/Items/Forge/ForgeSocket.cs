namespace Eightfold;

/// <summary>A place for a rune, and what it adds.</summary>
public sealed class ForgeSocket : SceneComponent
{
    public Action? Pressed { get; set; }

    [FromTemplate] private Button Place { get; set; } = null!;
    [FromTemplate] private Image Rune { get; set; } = null!;
    [FromTemplate] private SceneObject Mark { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text Value { get; set; } = null!;

    /// <param name="rune">Anything that is none leaves it empty.</param>
    /// <param name="isMarked">Something is about to happen here.</param>
    /// <param name="free">Said of an empty place.</param>
    public void Show(int rune, bool isMarked, string free = "")
    {
        var power = Loaders.RuneOpts.Get()![rune]?.GetModifierStats() is [var first, ..] ? first : null;
        Rune.Object.ActiveSelf = power is not null;
        Rune.Sprite = power is null ? null : IconHelper.GetSpriteResource(TypeResources.Rune, rune);
        Mark.ActiveSelf = isMarked;
        Label.Content = power is null ? free : OptHelper.GetNameStat((StatType)power.StatId);
        Value.Content = power is null ? "" : OptHelper.GetValueBonus(power);
    }

    protected override void OnCreated() => Place.Clicked.Add(_ => Pressed?.Invoke());
}
