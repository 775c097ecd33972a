/*
 * Runs a set of frequent calls and requires that they leave no garbage once pools and caches are
 * filled.
 */
using System.Numerics;

namespace Eightfold.Tests;

public class AllocationTests
{
    /// <summary>Covers calls that battles and lists make many times per frame.</summary>
    [Fact]
    public void FrequentCallsDoNotAllocate()
    {
        using var world = new GameWorld();
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        var template = Template.FromText("<object name='spark'/>", "effects/spark");
        var pool = SmartPool.Instance;
        // One listener takes no argument and the other takes the ID, so that Post is measured with
        // both kinds.
        BagSignals.NewRuneReceived.Listen(pool, () => { });
        BagSignals.NewRuneReceived.Listen(pool, id => { });
        // The first calls may allocate, since they compile code and fill caches, so they run
        // before the measurement.
        for (var i = 0; i < 50; i++) MakeCalls();
        Assert.Equal(0, Garbage.Measure(() =>
        {
            for (var i = 0; i < 50; i++) MakeCalls();
        }));

        void MakeCalls()
        {
            pool.Despawn(pool.Spawn(template, Vector3.One, Quaternion.Identity));
            BagSignals.NewRuneReceived.Post(1000);
            _ = Tags.PlayerAttack.GetName();
            _ = "gold".Localize();
            // The number makes this a composed string, which must be looked up without creating
            // it.
            _ = Localize.GetLocalizedString($"map_name_{3}");
            _ = SceneAssetCache.Instance.Load<EditionConfig>("version/", "version");
            _ = GameManager.GetCurrentTime();
            _ = SoundManager.Instance.PlaySound(SoundType.UpdateGold);
        }
    }
}
