namespace Eightfold;

/// <summary>A hero who is shown in a menu, glad or beaten.</summary>
public sealed class SkinPlayer : SceneComponent
{
    public string[] Victory { get; set; } = [];

    public string[] Lose { get; set; } = [];

    public void PlayVictory() => StartForLife(PlayOneOf(Victory));

    public void PlayLose() => StartForLife(PlayOneOf(Lose));

    /// <summary>As soon as he is seen, and dressed.</summary>
    private IEnumerator<Wait> PlayOneOf(string[] animations)
    {
        do yield return Wait.EndOfFrame;
        while (!Object.IsActive);
        Object.Get<Skeleton>()!.Set(0, animations[RandNumber.Random(0, animations.Length)], loop: true);
    }
}
