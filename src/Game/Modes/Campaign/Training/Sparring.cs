/*
 * Plays a hero's strikes against a map's enemy until Show is called again. Show sets up both
 * skeletons and starts Fight, which waits out each strike. The enemy's reaction is not timed
 * there: it follows events in the hero's animation, handled in OnCreated.
 */
namespace Eightfold;

/// <summary>Animation of a hero who attacks an enemy in a loop.</summary>
public sealed class Sparring : SceneComponent
{
    private const float Pause = 0.5f;

    private static readonly string[] Strikes = ["attack_a", "attack_b", "attack_c", "attack_d"];

    private Routine? _fight;

    [FromTemplate] private Skeleton Hero { get; set; } = null!;
    [FromTemplate] private Skeleton Enemy { get; set; } = null!;

    /// <summary>Effect at the enemy for each hit.</summary>
    [FromTemplate] private SceneObject Hit { get; set; } = null!;

    /// <param name="map">Map whose typical enemy is shown.</param>
    public void Show(PlayerHero hero, int map)
    {
        Hero.Dress(hero);
        Enemy.Data = World.Assets.Get<SkeletonData>(WorldPicture.EnemyOf(map));
        Enemy.Set(0, "idle", loop: true);
        // Without this, the previous routine would keep setting animations on the same hero.
        _fight?.Stop();
        _fight = Start(Fight());
    }

    protected override void OnCreated() => Hero.EventReached.Add(moment =>
    {
        if (moment.Name is not ("hit_on" or "shoot")) return;
        Hit.Restart();
        if (Enemy.Length("hit_a") == 0) return;
        Enemy.Set(0, "hit_a");
        Enemy.Queue(0, "idle", loop: true);
    });

    private IEnumerator<Wait> Fight()
    {
        while (true)
        {
            foreach (var strike in Strikes)
            {
                // Strikes of length 0 are skipped. If all are, the pause below still yields, so
                // the endless loop cannot block the game.
                if (Hero.Length(strike) == 0) continue;
                Hero.Set(0, strike);
                yield return Wait.Seconds(Hero.Length(strike));
            }
            Hero.Set(0, "idle", loop: true);
            yield return Wait.Seconds(Pause);
        }
    }
}
