/*
 * Shows the selected hero attacking in the training popup, which calls Show at each selection or
 * refresh. Show replaces both figures and restarts PlayAttacks from the first attack. That routine
 * drives only the hero; the handler from OnCreated drives the enemy, using events that the hero's
 * animation raises.
 */
namespace Eightfold;

/// <summary>Animation of a hero who attacks an enemy in a loop.</summary>
public sealed class TrainingAnimation : SceneComponent
{
    private const float PauseSeconds = 0.5f;

    private static readonly string[] AttackAnimations = ["attack_a", "attack_b", "attack_c", "attack_d"];

    private Routine? _attackLoop;

    [FromTemplate] private Skeleton Hero { get; set; } = null!;
    [FromTemplate] private Skeleton Enemy { get; set; } = null!;

    /// <summary>Effect at the enemy for each hit.</summary>
    [FromTemplate] private SceneObject Hit { get; set; } = null!;

    /// <param name="mapId">Map whose typical enemy is shown.</param>
    public void Show(PlayerHero hero, int mapId)
    {
        Hero.ApplyAppearance(hero);
        Enemy.Data = World.Assets.Get<SkeletonData>(WorldBackground.EnemyOf(mapId));
        Enemy.Play(0, "idle", loop: true);
        // Two running loops would interrupt each other's attacks on the shared skeleton.
        _attackLoop?.Stop();
        _attackLoop = Start(PlayAttacks());
    }

    protected override void OnCreated() => Hero.EventReached.Add(animationEvent =>
    {
        if (animationEvent.Name is not ("hit_on" or "shoot")) return;
        Hit.Restart();
        // The effect has already restarted, so an enemy without a hit animation still shows the
        // hit and just stays idle.
        if (Enemy.GetLengthSeconds("hit_a") == 0) return;
        Enemy.Play(0, "hit_a");
        Enemy.Queue(0, "idle", loop: true);
    });

    private IEnumerator<Wait> PlayAttacks()
    {
        while (true)
        {
            foreach (var attack in AttackAnimations)
            {
                if (Hero.GetLengthSeconds(attack) == 0) continue;
                Hero.Play(0, attack);
                // Waits for the attack's own length, so the next one doesn't cut it off.
                yield return Wait.Seconds(Hero.GetLengthSeconds(attack));
            }
            Hero.Play(0, "idle", loop: true);
            yield return Wait.Seconds(PauseSeconds);
        }
    }
}
