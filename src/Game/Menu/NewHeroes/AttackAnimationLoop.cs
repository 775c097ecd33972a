/*
 * Runs a coroutine from activation that plays three attacks in a row, returns to the looping
 * "home" animation and starts over.
 */
namespace Eightfold;

/// <summary>Repeats a hero's attack animations, with pauses in between.</summary>
public sealed class AttackAnimationLoop : SceneComponent
{
    /// <summary>
    /// Together they make a cycle of about 3 seconds. The second value must cover all three
    /// attacks, or the pause begins before they end.
    /// </summary>
    private const float PauseSeconds = 1.2f, AttackSeriesSeconds = 1.8f;

    private static readonly string[] AttackAnimations = ["attack_a", "attack_b", "attack_c"];

    [FromTemplate] private Skeleton Skeleton { get; set; } = null!;

    protected override void OnActivated() => Start(RepeatAttacks());

    private IEnumerator<Wait> RepeatAttacks()
    {
        while (true)
        {
            yield return Wait.RealSeconds(PauseSeconds);
            Skeleton.Play(0, AttackAnimations[0]);
            foreach (var attack in AttackAnimations[1..]) Skeleton.Queue(0, attack);
            Skeleton.Queue(0, "home", loop: true);
            yield return Wait.RealSeconds(AttackSeriesSeconds);
        }
    }
}
