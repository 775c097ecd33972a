namespace Eightfold;

/// <summary>Value that an upgrade changes, formatted for display.</summary>
/// <param name="Next">Value after the upgrade, or how much it rises; empty if it stays the same.</param>
public readonly record struct UpgradeValue(string Name, string Now, string Next);

/// <summary>Row that shows a <see cref="UpgradeValue"/>.</summary>
public sealed class UpgradeValueRow : SceneComponent
{
    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text Now { get; set; } = null!;
    [FromTemplate] private Text Next { get; set; } = null!;

    public void Show(UpgradeValue value) => (Label.Content, Now.Content, Next.Content) = value.Next.Length > 0
        ? (value.Name, value.Now, value.Next) : (value.Name, "", $"<color={TextColors.Primary}>{value.Now}</color>");
}
