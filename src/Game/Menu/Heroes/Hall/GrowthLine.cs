namespace Eightfold;

/// <summary>A value that grows with the level.</summary>
/// <param name="Next">Empty where nothing changes.</param>
public readonly record struct GrowthValue(string Name, string Now, string Next);

/// <summary>Shows one.</summary>
public sealed class GrowthLine : SceneComponent
{
    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text Now { get; set; } = null!;
    [FromTemplate] private Text Next { get; set; } = null!;

    public void Show(GrowthValue value) => (Label.Content, Now.Content, Next.Content) = value.Next.Length > 0
        ? (value.Name, value.Now, value.Next) : (value.Name, "", $"<color={Ink.Bright}>{value.Now}</color>");
}
