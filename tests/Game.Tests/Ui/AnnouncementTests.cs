/*
 * Tests two kinds of popups in a MenuScene: the announcement of a new move, which pauses the game
 * and its sounds while it is shown, and the season rewards, which are listed by rank range. Both
 * are opened through the panel manager and then filled with data by the test.
 */
using static Eightfold.PanelType;

namespace Eightfold.Tests;

public sealed class AnnouncementTests
{
    /// <param name="isBattleOver">Whether the battle is over, and already paused for its result.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void GamePausesWhileNewMoveIsShown(bool isBattleOver)
    {
        using var scene = new MenuScene();
        // A looping sound never ends by itself, so IsPlaying only changes with the pause.
        var attackSound = new SceneObject("blow").Add<SoundSource>(source =>
            (source.Clip, source.Loops, source.PlaysOnActivation) = (World.Assets.Get<SoundClip>("ui/click"), true, true));
        if (isBattleOver) GameApp.PauseGame(scene.Panels.Object);
        var closeCount = 0;
        var popup = (NewMovePopup)scene.Panels.OpenOver(BasicActionUnlocked)!;
        popup.Show(0, null, "Dash");
        popup.OnClosed = () => closeCount++;
        Assert.Equal((true, false), (GameApp.IsPaused, attackSound.IsPlaying));
        // Announcements refuse to close at first, so some frames must pass before Close.
        scene.Step(60);
        popup.Close();
        scene.Step(60);
        // The popup may only end its own pause. If the battle had already paused the game, it
        // stays paused and the sound stays silent.
        Assert.Equal((isBattleOver, !isBattleOver, 1, ""), (GameApp.IsPaused, attackSound.IsPlaying, closeCount, scene.OpenPanels));
    }

    /// <summary>Several rows of the table can belong to one rank range. A shorter list must not keep elements of the previous one.</summary>
    [Fact]
    public void SeasonRewardsAreGroupedByRankRange()
    {
        using var scene = new MenuScene();
        // The second row has no id or range, so its reward joins the range of rank 1. This gives
        // two ranges, with two rewards and one.
        var ranks = SeasonRankRange.Read(Sheet.Read("""
            id,type,top_start,top_end,rank_range_key_localize,res_type,res_id,res_value
            1,Number,1,1,get_rank,2,0,500
            ,,,,,2,1,20
            2,Percent,2,100,current_rank,2,0,100
            """, "ranks.csv"));
        var popup = (ModuleUISeasonReward)scene.Panels.OpenOver(SeasonRewardPopup)!;
        popup.InitData(ranks);
        Assert.Equal([2, 1], CountRewards());
        popup.InitData(ranks[1..]);
        Assert.Equal([1], CountRewards());

        IEnumerable<int> CountRewards() =>
            MenuScene.FindActive<SeasonRewardElement>(popup.Object).Select(row => MenuScene.FindActive<ModuleItemReward>(row.Object).Count);
    }
}
