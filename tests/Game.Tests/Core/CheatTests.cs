/*
 * Checks how cheats are unlocked and which of them need developer mode. The first test taps
 * regions of the screen through simulated input, first the test mode sequence and then those of
 * single cheats. The second sets the cheats directly and reads them back.
 */
using System.Numerics;

namespace Eightfold.Tests;

public class CheatTests
{
    [Fact]
    public void CheatBoardOpensAfterTapSequence()
    {
        using var world = new GameWorld();
        var (cheats, board) = (GameManager.Instance.Cheats, World.Scenes.Find<CheatManager>()!);
        // Before test mode is on, the sequence of a cheat has no effect.
        Tap(board.CheatSequences[CheatType.EnemyTakeNoDamage]);
        Assert.False(cheats.AreEnemiesInvulnerable);

        // A wrong tap resets the sequence, and doesn't count as its first tap either.
        Tap([.. board.TestModeSequence[..5], board.TestModeSequence[0], .. board.TestModeSequence[1..]]);
        // The taps from the repeated first region onward form the whole sequence. The board would
        // open here if that wrong tap also counted as a start.
        Assert.False(board.AreTapCheatsActive);
        Tap([TouchRegion.None, .. board.TestModeSequence]);
        Assert.Equal((true, true), (board.AreTapCheatsActive, GameManager.Instance.IsTestModeOn));

        // A tap in the middle belongs to no sequence and clears what was tapped before. The two
        // cheats then follow each other without such a tap.
        Tap([TouchRegion.None, .. board.CheatSequences[CheatType.EnemyTakeNoDamage], .. board.CheatSequences[CheatType.SkillNoCooldown]]);
        Assert.Equal((true, true, false), (cheats.AreEnemiesInvulnerable, cheats.HasNoCooldowns, cheats.IsHeroInvulnerable));

        void Tap(ReadOnlySpan<TouchRegion> regions)
        {
            foreach (var region in regions)
            {
                var position = World.Painter.WindowSize * region switch
                {
                    TouchRegion.Left => new Vector2(0.1f, 0.5f),
                    TouchRegion.Right => new Vector2(0.9f, 0.5f),
                    TouchRegion.Top => new Vector2(0.5f, 0.1f),
                    TouchRegion.Bottom => new Vector2(0.5f, 0.9f),
                    _ => new Vector2(0.5f, 0.5f),
                };
                // Press and lift each get a frame, so that two taps on the same region are told
                // apart.
                world.Input.PressAt(position.X, position.Y);
                world.Step();
                world.Input.Lift();
                world.Step();
            }
        }
    }

    /// <summary>These cheats are ignored in the version that players get.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void InvincibilityAndOneHitKillsRequireDeveloperMode(bool isDeveloperMode)
    {
        using var world = new GameWorld();
        // The mode is static and would otherwise carry over to later tests.
        var previousMode = Cheats.IsDeveloperMode;
        Cheats.IsDeveloperMode = isDeveloperMode;
        try
        {
            var (cheats, hero) = (GameManager.Instance.Cheats, HeroBattle.Start("####").Hero);
            // In a chained assignment every setter receives true, even if the property to its
            // right ignored the value.
            cheats.AreEnemiesInvulnerable = cheats.IsHeroInvulnerable = cheats.AreAIHeroesInvulnerable = true;
            Assert.Equal(
                (isDeveloperMode, isDeveloperMode, isDeveloperMode),
                (cheats.AreEnemiesInvulnerable, cheats.IsHeroInvulnerable, cheats.AreAIHeroesInvulnerable));
            hero.ActivateOneHitKills();
            Assert.Equal(isDeveloperMode, hero.Stats.PhysicalDamage.Value > 1e6f);
        }
        finally
        {
            Cheats.IsDeveloperMode = previousMode;
        }
    }
}
