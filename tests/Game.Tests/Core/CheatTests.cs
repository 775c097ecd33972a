using System.Numerics;

namespace Eightfold.Tests;

public class CheatTests
{
    [Fact]
    public void TheBoardOpensToThoseWhoKnowTheTaps()
    {
        using var world = new GameWorld();
        var (cheats, board) = (GameManager.Instance.Cheats, World.Scenes.Find<CheatManager>()!);
        Tap(board.CheatSequences[CheatType.EnemyTakeNoDamage]);
        Assert.False(cheats.IsCheatEnemyTakeNoDamage);

        // A wrong tap resets the sequence, and doesn't count as its first tap either.
        Tap([.. board.CheatBoardSequence[..5], board.CheatBoardSequence[0], .. board.CheatBoardSequence[1..]]);
        Assert.False(board.IsCheatBoardActivated);
        Tap([TouchRegion.None, .. board.CheatBoardSequence]);
        Assert.Equal((true, true), (board.IsCheatBoardActivated, GameManager.Instance.IsTest));

        Tap([TouchRegion.None, .. board.CheatSequences[CheatType.EnemyTakeNoDamage], .. board.CheatSequences[CheatType.SkillNoCooldown]]);
        Assert.Equal((true, true, false), (cheats.IsCheatEnemyTakeNoDamage, cheats.IsCheatSkillNoCooldown, cheats.IsCheatPlayerTakeNoDamage));

        void Tap(ReadOnlySpan<TouchRegion> regions)
        {
            foreach (var region in regions)
            {
                var place = World.Painter.Size * region switch
                {
                    TouchRegion.Left => new Vector2(0.1f, 0.5f),
                    TouchRegion.Right => new Vector2(0.9f, 0.5f),
                    TouchRegion.Top => new Vector2(0.5f, 0.1f),
                    TouchRegion.Bottom => new Vector2(0.5f, 0.9f),
                    _ => new Vector2(0.5f, 0.5f),
                };
                world.Input.PressAt(place.X, place.Y);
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
    public void OnlyDevelopersCanBeInvincibleOrKillWithOneBlow(bool isForDevelopers)
    {
        using var world = new GameWorld();
        var was = Cheats.IsDeveloperMode;
        Cheats.IsDeveloperMode = isForDevelopers;
        try
        {
            var (cheats, hero) = (GameManager.Instance.Cheats, HeroBattle.Start("####").Hero);
            cheats.IsCheatEnemyTakeNoDamage = cheats.IsCheatPlayerTakeNoDamage = cheats.IsCheatPlayerAITakeNoDamage = true;
            Assert.Equal(
                (isForDevelopers, isForDevelopers, isForDevelopers),
                (cheats.IsCheatEnemyTakeNoDamage, cheats.IsCheatPlayerTakeNoDamage, cheats.IsCheatPlayerAITakeNoDamage));
            hero.ActiveCheatOneHit();
            Assert.Equal(isForDevelopers, hero.Stat.PhysicalDamage.Value > 1e6f);
        }
        finally
        {
            Cheats.IsDeveloperMode = was;
        }
    }
}
