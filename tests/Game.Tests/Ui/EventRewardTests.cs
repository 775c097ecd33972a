/*
 * Tests the reward cells of events and the strip that shows several rewards in a row. The player's
 * progress is stored in LiveEvents before a cell is shown, as the cell chooses its look and its
 * reaction to a click from it. The tests then click the buttons and read the open panel, the stock
 * texts or the active child objects.
 */
namespace Eightfold.Tests;

public class EventRewardTests
{
    private static readonly Resource Gems = new(ResourceType.Money, (int)MoneyType.Gem, 120);

    [Theory]
    [InlineData(QuestState.Doing, PanelType.ResourceDetail)]
    [InlineData(QuestState.Done, PanelType.None)]
    [InlineData(QuestState.Claimed, PanelType.ResourceDetail)]
    public void RewardShowsDetailsUnlessClaimable(QuestState state, PanelType expected)
    {
        using var scene = new MenuScene();
        // The key 7 must match the questId passed to Show, which is how the cell finds its state.
        LiveEvents.SevenDayChallenge.TypedProgress = new PlayerEventQuests { QuestProgress = { [7] = new QuestProgress { State = state } } };
        var cell = CreateCell<ModuleItemRewardQuest>("ui/menu/reward_7_day");
        cell.Show(Gems, questId: 7);
        // Showing the same cell again, as lists do when they reuse cells, must not change what a
        // click does.
        cell.Show(Gems, questId: 7);
        cell.Object.Child("item")!.Get<Button>()!.Click();
        Assert.Equal(expected, scene.Panels.CurrentPanel);
    }

    /// <summary>Rewards that were claimed in an earlier round stay unavailable.</summary>
    [Fact]
    public void OneGrandRewardCanBeSelected()
    {
        using var scene = new MenuScene();
        // One round is completed, so round 2 is the current one and only its rewards, 2 and 3, can
        // be selected. Reward 1 is already claimed.
        LiveEvents.MazeOfLove.TypedProgress = new PlayerEventValentineMazeOfLove
        {
            MazeProgress = new MazeProgress { CompletedRounds = 1, ClaimedMainRewardIds = [1], SelectedMainRewardId = 2 },
        };
        (int Id, int Round)[] wishes = [(1, 1), (2, 2), (3, 2), (4, 3), (5, 1)];
        var cells = wishes.Select(wish =>
        {
            var cell = CreateCell<MazeMainRewardCell>("ui/menu/reward_wish");
            cell.Show(wish.Id, Gems, wish.Round);
            return cell.Object;
        }).ToList();
        // The claimed reward 1 and the selected reward 2 have no stock left. Rewards 4 and 5
        // belong to other rounds, so they are full but marked as unavailable.
        Assert.Equal("0/1 0/1 1/1 1/1 1/1", GetStock());
        Assert.Equal([false, false, false, true, true], cells.Select(cell => cell.Child("canNotClaimObj")!.ActiveSelf));
        // A reward that isn't available in this round only shows its details.
        foreach (var index in (int[])[2, 0, 3, 4]) cells[index].Child("item")!.Get<Button>()!.Click();
        // The first click moved the selection from reward 2 to reward 3, which gives reward 2 its
        // stock back. The later clicks on 1, 4 and 5 left it there.
        Assert.Equal("0/1 1/1 0/1 1/1 1/1", GetStock());

        string GetStock() => string.Join(' ', cells.Select(cell => cell.Child("stock/stocktext")!.Get<Text>()!.Content));
    }

    [Fact]
    public void LastRewardHasNoArrow()
    {
        using var scene = new MenuScene();
        var rewardStrip = Template.FromText("<use template='ui/menu/reward_strip'><ModuleShowRewards itemRewardTemplate='ui/menu/reward_stage' /></use>")
            .Create(MainMenuCanvas.Instance!.Transform).Get<ModuleShowRewards>()!;
        rewardStrip.ShowRewardSequence([Gems, Gems]);
        Assert.Equal([true, false], GetArrowVisibility());
        // The second cell was the last one before and had no arrow. It must get it back now that
        // another reward follows.
        rewardStrip.ShowRewardSequence([Gems, Gems, Gems]);
        Assert.Equal([true, true, false], GetArrowVisibility());

        IEnumerable<bool> GetArrowVisibility() =>
            MenuScene.FindActive<ModuleItemReward>(rewardStrip.Object).Select(cell => cell.Object.Child("next")!.ActiveSelf);
    }

    /// <summary>
    /// Needs a MenuScene, which creates the canvas, and a template that has the component T on its
    /// root object.
    /// </summary>
    private static T CreateCell<T>(string template) where T : SceneComponent =>
        World.Assets.Template(template)!.Create(MainMenuCanvas.Instance!.Transform).Get<T>()!;
}
