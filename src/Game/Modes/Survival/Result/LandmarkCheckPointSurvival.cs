namespace Eightfold;

/// <summary>Milestone on the score bar, with its reward.</summary>
public sealed class LandmarkCheckPointSurvival : SceneComponent
{
    [FromTemplate] private Image Face { get; set; } = null!;

    /// <summary>Icon of the reward.</summary>
    [FromTemplate] private Image Gift { get; set; } = null!;
    [FromTemplate] private Text PointTxt { get; set; } = null!;

    /// <summary>Shown at the highest milestone reached.</summary>
    [FromTemplate] private SceneObject Glow { get; set; } = null!;

    public void SetLandmarkCheckpoint(RewardStep step)
    {
        Gift.Sprite = IconHelper.GetSpriteResource(step.Rewards[0]);
        PointTxt.Content = step.Required.Format();
        Show(isReached: false, isLast: false);
    }

    public void Light() => Show(isReached: true, isLast: true);

    /// <summary>Marks the milestone as surpassed: a higher one is paid instead.</summary>
    public void Pass() => Show(isReached: true, isLast: false);

    /// <param name="isLast">Whether it's the highest milestone reached, whose reward is paid.</param>
    private void Show(bool isReached, bool isLast)
    {
        Face.Sprite = World.Assets.Sprite(isReached ? "survival/talent_learned" : "survival/talent");
        Gift.Color = Color.White.Fade(isLast ? 1 : 0.5f);
        PointTxt.Color = isLast ? Ink.Gold : Ink.Pale;
        Glow.ActiveSelf = isLast;
    }
}
