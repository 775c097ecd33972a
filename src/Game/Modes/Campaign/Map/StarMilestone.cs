namespace Eightfold;

/// <summary>Where on the track a number of stars stands.</summary>
public sealed class StarMilestone : SceneComponent
{
    [FromTemplate] private Toggle Reached { get; set; } = null!;
    [FromTemplate] private Text Number { get; set; } = null!;

    /// <summary>Something waits to be taken.</summary>
    [FromTemplate] private SceneObject Waiting { get; set; } = null!;

    [FromTemplate] private SceneObject Taken { get; set; } = null!;

    public void Show(int required, int most, int stars, bool isClaimed)
    {
        Rect.AnchorMin = Rect.AnchorMax = new(required / (float)most, 0.5f);
        Reached.On = stars >= required;
        Number.Content = $"{required}";
        Waiting.ActiveSelf = stars >= required && !isClaimed;
        Taken.ActiveSelf = isClaimed;
    }
}
