/*
 * Shows a random hero with its attacks while a countdown runs, then hands one result to Done. The
 * countdown and Skip both go through Finish, which hides the content and destroys the object
 * before reporting; teardown reports directly. Report clears Done, so only the first result is
 * delivered.
 */
namespace Eightfold;

/// <summary>Ad for one of the game's heroes. It runs for some seconds. If the player closes it early, there is no reward.</summary>
public sealed class HouseAd : SceneComponent
{
    private static readonly string[] AttackAnimations = ["attack_a", "attack_b", "attack_c", "attack_d"];

    private int _secondsLeft;

    public int DurationSeconds { get; set; } = 6;

    /// <summary>Called once, when the ad is over.</summary>
    public Action<AdResult>? Done { get; set; }

    [FromTemplate] private Skeleton Hero { get; set; } = null!;

    [FromTemplate] private Text HeroName { get; set; } = null!;

    [FromTemplate] private Text HeroText { get; set; } = null!;

    [FromTemplate] private Text TimeLeft { get; set; } = null!;

    [FromTemplate] private ShowHideAnimation Content { get; set; } = null!;

    public void Skip() => Finish(AdResult.Skipped);

    protected override void OnCreated()
    {
        var heroes = ObjectDataManager.Instance.HeroIds;
        var profile = HeroProfile.Of(heroes[RandNumber.Random(0, heroes.Count)]);
        Hero.Data = World.Assets.Get<SkeletonData>(profile.NameKey);
        HeroName.Content = profile.GetLocalizedName().ToUpperInvariant();
        HeroText.Content = profile.DescriptionKey.Localize();
        Start(PlayAttacks());
        Start(CountDown());
    }

    /// <summary>If the scene is unloaded, the ad counts as skipped.</summary>
    protected override void OnTeardown() => Report(AdResult.Skipped);

    /// <summary>
    /// Takes 1.2 + 4 × 0.8 = 4.4 seconds, which fits into the default 6 of the countdown. A longer
    /// list of attacks would be cut off by Finish.
    /// </summary>
    private IEnumerator<Wait> PlayAttacks()
    {
        Hero.Play(0, "appear");
        Hero.Queue(0, "idle", loop: true);
        yield return Wait.RealSeconds(1.2f);
        foreach (var attack in AttackAnimations)
        {
            Hero.Play(0, attack);
            Hero.Queue(0, "idle", loop: true);
            yield return Wait.RealSeconds(0.8f);
        }
    }

    private IEnumerator<Wait> CountDown()
    {
        // With 6 it shows 6 down to 1, a second each, and never 0. A duration of 0 or less counts
        // as watched at once.
        for (_secondsLeft = DurationSeconds; _secondsLeft > 0; _secondsLeft--)
        {
            TimeLeft.Write($"{_secondsLeft}");
            yield return Wait.RealSeconds(1);
        }
        Finish(AdResult.Watched);
    }

    private void Finish(AdResult result)
    {
        // Without a receiver the ad stays open, so Done has to be set before the countdown ends.
        if (Done is null) return;
        // Stops the countdown, so that it can't report a skipped ad as watched while the content
        // is hiding.
        StopRoutines();
        Content.Hide(() =>
        {
            Object.Destroy();
            Report(result);
        });
    }

    private void Report(AdResult result)
    {
        // Cleared before the call, so a teardown that follows, or one that the receiver causes,
        // finds null and reports nothing.
        var done = Done;
        Done = null;
        done?.Invoke(result);
    }
}
