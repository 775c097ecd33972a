namespace Eightfold;

/// <summary>Marker on the star progress bar, at the number of stars that a reward requires.</summary>
public sealed class StarMilestone : SceneComponent
{
    [FromTemplate] private Toggle ReachedMark { get; set; } = null!;
    [FromTemplate] private Text RequiredStars { get; set; } = null!;

    /// <summary>Shown while the reward can be claimed.</summary>
    [FromTemplate] private SceneObject ClaimableBadge { get; set; } = null!;

    /// <summary>Shown once the reward is claimed.</summary>
    [FromTemplate] private SceneObject ClaimedMark { get; set; } = null!;

    public void Show(int required, int maxStars, int stars, bool isClaimed)
    {
        Rect.AnchorMin = Rect.AnchorMax = new(required / (float)maxStars, 0.5f);
        ReachedMark.On = stars >= required;
        RequiredStars.Content = $"{required}";
        ClaimableBadge.ActiveSelf = stars >= required && !isClaimed;
        ClaimedMark.ActiveSelf = isClaimed;
    }
}
