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

    public void Show(int requiredStars, int maxStars, int earnedStars, bool isClaimed)
    {
        Rect.AnchorMin = Rect.AnchorMax = new(requiredStars / (float)maxStars, 0.5f);
        ReachedMark.On = earnedStars >= requiredStars;
        RequiredStars.Content = $"{requiredStars}";
        ClaimableBadge.ActiveSelf = earnedStars >= requiredStars && !isClaimed;
        ClaimedMark.ActiveSelf = isClaimed;
    }
}
