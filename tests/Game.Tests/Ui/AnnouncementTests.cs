using static Eightfold.MainMenuPanelType;

namespace Eightfold.Tests;

public sealed class AnnouncementTests
{
    /// <param name="isOver">Whether the battle is over, and already paused for its result.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheGameWaitsWhileANewMoveIsShown(bool isOver)
    {
        using var scene = new MenuScene();
        var blow = new SceneObject("blow").Add<SoundSource>(source =>
            (source.Clip, source.Loop, source.PlaysOnActivation) = (World.Assets.Get<SoundClip>("ui/click"), true, true));
        if (isOver) GameApp.PauseGame(scene.Panels.Object);
        var closed = 0;
        var popup = (ModuleUIUnlockBasicAction)scene.Panels.OpenPopupAndKeepParent(AutoUnlockBasicAction)!;
        popup.Show(0, null, "Dash");
        popup.ClosingPopUp = () => closed++;
        Assert.Equal((true, false), (GameApp.IsGamePause, blow.IsPlaying));
        scene.Step(60);
        popup.Close();
        scene.Step(60);
        Assert.Equal((isOver, !isOver, 1, ""), (GameApp.IsGamePause, blow.IsPlaying, closed, scene.Opened));
    }

    /// <summary>Several rows of the table can belong to one rank range. A shorter list must not keep elements of the previous one.</summary>
    [Fact]
    public void EachRangeOfASeasonShowsItsRewards()
    {
        using var scene = new MenuScene();
        var ranks = SeasonRankDetail.Read(Sheet.Read("""
            id,type,top_start,top_end,rank_range_key_localize,res_type,res_id,res_value
            1,Number,1,1,get_rank,2,0,500
            ,,,,,2,1,20
            2,Percent,2,100,current_rank,2,0,100
            """, "ranks.csv"));
        var popup = (ModuleUISeasonReward)scene.Panels.OpenPopupAndKeepParent(SeasonRewardPopup)!;
        popup.InitData(ranks);
        Assert.Equal([2, 1], CountRewards());
        popup.InitData(ranks[1..]);
        Assert.Equal([1], CountRewards());

        IEnumerable<int> CountRewards() => MenuScene.Seen<SeasonRewardElement>(popup.Object).Select(row => MenuScene.Seen<ModuleItemReward>(row.Object).Count);
    }
}
