using System.Numerics;

namespace Eightfold;

/// <summary>The quests of the day on the way to its chests, and behind the other tabs what was achieved for good.</summary>
public sealed class ModuleUIQuest : ModuleNonAnimatorPanel
{
    private CellList<QuestRow> _rows = null!;

    /// <summary>Today's, then the achievements: all, and by <see cref="AchievementGroup"/>.</summary>
    [FromTemplate] private Toggle[] Tabs { get; set; } = [];

    /// <summary>How many wait behind each tab.</summary>
    [FromTemplate] private SceneObject[] Numbers { get; set; } = [];

    [FromTemplate] private QuestRoad Road { get; set; } = null!;
    [FromTemplate] private ScrollView View { get; set; } = null!;
    [FromTemplate] private Template RowTemplate { get; set; } = null!;
    [FromTemplate] private Button ClaimAllButton { get; set; } = null!;

    private static PlayerQuest Today => DataAccountPlayer.PlayerQuest ?? new PlayerQuest();

    private static PlayerAchievement Ever => DataAccountPlayer.PlayerAchievement ?? new PlayerAchievement();

    private bool IsToday => Tabs[0].On;

    private AchievementGroup Group => AchievementGroup.All + Array.FindIndex(Tabs, tab => tab.On) - 1;

    /// <summary>Called by the button. What is in a chest is seen by itself: each takes a press of its own.</summary>
    public void ClaimAll()
    {
        ClaimAllButton.Interactable = false;
        if (IsToday && !Today.QuestProgress.Any(QuestState.Done)) QuestAchievementHandler.ClaimLandmark(QuestRoad.Ready!.Id, refused: Renew);
        else if (IsToday) QuestAchievementHandler.ClaimAllQuest(refused: Renew);
        else QuestAchievementHandler.ClaimAllAchievement(refused: Renew);
    }

    protected override void OnCreated()
    {
        _rows = new CellList<QuestRow>(RowTemplate, View.Content, row => row.Claimed = Claim);
        foreach (var tab in Tabs) tab.Changed.Add(isOn =>
        {
            if (!isOn || !IsOpened) return;
            View.ScrollTo(Vector2.Zero);
            ShowList();
        });
        AnySignal.Listen(this, Refresh, QuestSignals.QuestClaim, QuestSignals.QuestLandmarkClaim, QuestSignals.AchievementClaim);
        AccountSignals.GetDataPlayer.Listen(this, Refresh, PlayerDataType.QUEST, PlayerDataType.ACHIEVEMENT);
        SessionSignals.Notice.Listen(this, FollowNews);
    }

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Main);
        FollowNews();
        Tabs[0].On |= !IsBack;
        Road.Show(Today, isAtOnce: true);
        ShowList();
    }

    private void Claim(IEventStep quest)
    {
        if (IsToday) QuestAchievementHandler.ClaimQuest(quest.Id);
        else QuestAchievementHandler.ClaimAchievement(quest.Id);
    }

    /// <summary>What is claimed here, or bought meanwhile, can count for other quests.</summary>
    private void FollowNews()
    {
        if (!IsOpened) return;
        if (Today.IsOutdated) AccountDataHandler.GetPlayerData(PlayerDataType.QUEST);
        if (Ever.IsOutdated) AccountDataHandler.GetPlayerData(PlayerDataType.ACHIEVEMENT);
    }

    /// <summary>Who was refused sees what the server knows.</summary>
    private void Renew()
    {
        Refresh();
        AccountDataHandler.GetPlayerData(PlayerDataType.QUEST, PlayerDataType.ACHIEVEMENT);
    }

    private void Refresh()
    {
        if (!IsOpened) return;
        Road.Show(Today, isAtOnce: false);
        ShowList();
    }

    private void ShowList()
    {
        var progress = IsToday ? Today.QuestProgress : Ever.AchievementProgress;
        IEnumerable<BaseQuestData> asked = IsToday ? Loaders.QuestData.Get()!.QuestData
            : Loaders.AchievementData.Get()!.GetAchievement(Group, progress.Ids(QuestState.Claimed));
        _rows.Show(progress.Sorted(asked), (row, quest) => row.Show(quest, progress.Progress(quest.Id)));
        ClaimAllButton.Interactable = progress.Any(QuestState.Done) || IsToday && QuestRoad.Ready is not null;
        for (var tab = 0; tab < Numbers.Length; tab++)
        {
            var waiting = CountWaiting(tab);
            Numbers[tab].ActiveSelf = waiting > 0;
            Numbers[tab].Child("label")!.Get<Text>()!.Content = $"{waiting}";
        }
    }

    private static int CountWaiting(int tab) => tab == 0
        ? Today.QuestProgress.Ids(QuestState.Done).Count() + (QuestRoad.Ready is null ? 0 : 1)
        : Loaders.AchievementData.Get()!.GetAchievement(AchievementGroup.All + tab - 1, Ever.AchievementProgress.Ids(QuestState.Claimed))
            .Count(quest => Ever.AchievementProgress.Progress(quest.Id).State == QuestState.Done);
}
