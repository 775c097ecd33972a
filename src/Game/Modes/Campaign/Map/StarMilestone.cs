namespace Eightfold;

/// <summary>Marker on the star progress bar, at the number of stars that a reward requires.</summary>
public sealed class StarMilestone : SceneComponent
{
    [FromTemplate] private Toggle Reached { get; set; } = null!;
    [FromTemplate] private Text Number { get; set; } = null!;

    /// <summary>Shown while the reward can be claimed.</summary>
    [FromTemplate] private SceneObject Waiting { get; set; } = null!;

    /// <summary>Shown once the reward is claimed.</summary>
    [FromTemplate] private SceneObject Taken { get; set; } = null!;

    public void Show(int required, int maxStars, int stars, bool isClaimed)
    {
        Rect.AnchorMin = Rect.AnchorMax = new(required / (float)maxStars, 0.5f);
        Reached.On = stars >= required;
        Number.Content = $"{required}";
        Waiting.ActiveSelf = stars >= required && !isClaimed;
        Taken.ActiveSelf = isClaimed;
    }
}
