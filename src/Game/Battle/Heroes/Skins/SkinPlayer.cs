namespace Eightfold;

/// <summary>Hero figure in a menu, with animations for victory and defeat.</summary>
public sealed class SkinPlayer : SceneComponent
{
    public string[] Victory { get; set; } = [];

    public string[] Lose { get; set; } = [];

    public void PlayVictory() => StartPersistent(PlayOneOf(Victory));

    public void PlayLose() => StartPersistent(PlayOneOf(Lose));

    /// <summary>Plays one of the animations, chosen at random, as soon as the figure is visible and has its costume.</summary>
    private IEnumerator<Wait> PlayOneOf(string[] animations)
    {
        do yield return Wait.EndOfFrame;
        while (!Object.IsActive);
        Object.Get<Skeleton>()!.Set(0, animations[RandNumber.Random(0, animations.Length)], loop: true);
    }
}
