namespace Eightfold.Tests;

public class EventRewardTests
{
    private static readonly Resource Gems = new(TypeResources.Money, (int)MoneyType.Gem, 120);

    [Theory]
    [InlineData(QuestState.Doing, MainMenuPanelType.ResourceDetail)]
    [InlineData(QuestState.Done, MainMenuPanelType.None)]
    [InlineData(QuestState.Claimed, MainMenuPanelType.ResourceDetail)]
    public void ARewardSaysWhatItIsUnlessItCanBeClaimed(QuestState state, MainMenuPanelType expected)
    {
        using var scene = new MenuScene();
        LiveEvents.SevenDayChallenge.Player = new PlayerEventQuests { QuestProgress = { [7] = new QuestProgress { State = state } } };
        var cell = Make<ModuleItemRewardQuest>("ui/menu/reward_7_day");
        cell.LoadData(Gems, questId: 7);
        cell.LoadData(Gems, questId: 7);
        cell.Object.Child("item")!.Get<Button>()!.Click();
        Assert.Equal(expected, scene.Panels.CurrentWindow);
    }

    /// <summary>Rewards that were claimed in an earlier round stay unavailable.</summary>
    [Fact]
    public void OneGreatRewardIsWishedFor()
    {
        using var scene = new MenuScene();
        LiveEvents.MazeOfLove.Player = new PlayerEventValentineMazeOfLove
        {
            ValentineCardOpenData = new ValentineCardOpenData { CompletedRounds = 1, ClaimedWishes = [1], SelectedWish = 2 },
        };
        (int Id, int Round)[] wishes = [(1, 1), (2, 2), (3, 2), (4, 3), (5, 1)];
        var cells = wishes.Select(wish =>
        {
            var cell = Make<ModuleItemBigRewardMazeLove>("ui/menu/reward_wish");
            cell.LoadData(wish.Id, Gems, wish.Round);
            return cell.Object;
        }).ToList();
        Assert.Equal("0/1 0/1 1/1 1/1 1/1", GetStock());
        Assert.Equal([false, false, false, true, true], cells.Select(cell => cell.Child("canNotClaimObj")!.ActiveSelf));
        // A reward that isn't available in this round only shows its details.
        foreach (var pressed in (int[])[2, 0, 3, 4]) cells[pressed].Child("item")!.Get<Button>()!.Click();
        Assert.Equal("0/1 1/1 0/1 1/1 1/1", GetStock());

        string GetStock() => string.Join(' ', cells.Select(cell => cell.Child("stock/stocktext")!.Get<Text>()!.Content));
    }

    [Fact]
    public void TheLastRewardOfAWayLeadsNowhere()
    {
        using var scene = new MenuScene();
        var way = Template.FromText("<use template='ui/menu/reward_strip'><ModuleShowRewards itemRewardTemplate='ui/menu/reward_stage' /></use>")
            .Create(MainMenuCanvas.Instance!.Transform).Get<ModuleShowRewards>()!;
        way.GenerateRewardsExpedition([Gems, Gems]);
        Assert.Equal([true, false], GetArrowVisibility());
        way.GenerateRewardsExpedition([Gems, Gems, Gems]);
        Assert.Equal([true, true, false], GetArrowVisibility());

        IEnumerable<bool> GetArrowVisibility() => MenuScene.Seen<ModuleItemReward>(way.Object).Select(cell => cell.Object.Child("next")!.ActiveSelf);
    }

    private static T Make<T>(string template) where T : SceneComponent => World.Assets.Template(template)!.Create(MainMenuCanvas.Instance!.Transform).Get<T>()!;
}
