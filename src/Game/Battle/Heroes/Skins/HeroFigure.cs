namespace Eightfold;

/// <summary>Hero figure in a menu, with animations for victory and defeat.</summary>
public sealed class HeroFigure : SceneComponent
{
    public string[] VictoryAnimations { get; set; } = [];

    public string[] DefeatAnimations { get; set; } = [];

    public void PlayVictory() => StartPersistent(PlayOneOf(VictoryAnimations));

    public void PlayDefeat() => StartPersistent(PlayOneOf(DefeatAnimations));

    /// <summary>Plays one of the animations, chosen at random, as soon as the figure is visible and has its costume.</summary>
    private IEnumerator<Wait> PlayOneOf(string[] animations)
    {
        do yield return Wait.EndOfFrame;
        while (!Object.IsActive);
        Object.Get<Skeleton>()!.Play(0, animations[RandNumber.Random(0, animations.Length)], loop: true);
    }
}
