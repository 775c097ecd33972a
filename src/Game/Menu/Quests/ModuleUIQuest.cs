using System.Numerics;

namespace Eightfold;

/// <summary>Quest screen: the daily quests with their reward chests, and tabs for the achievements.</summary>
public sealed class ModuleUIQuest : ModuleNonAnimatorPanel
{
    private CellList<QuestRow> _rows = null!;

    /// <summary>First the daily quests, then one tab for each <see cref="AchievementGroup"/>, beginning with all.</summary>
    [FromTemplate] private Toggle[] Tabs { get; set; } = [];

    /// <summary>Badges with the number of claimable rewards in each tab.</summary>
    [FromTemplate] private SceneObject[] Numbers { get; set; } = [];

    [FromTemplate] private QuestRoad Road { get; set; } = null!;
    [FromTemplate] private ScrollView View { get; set; } = null!;
    [FromTemplate] private Template RowTemplate { get; set; } = null!;
    [FromTemplate] private Button ClaimAllButton { get; set; } = null!;

    private static PlayerQuest Today => DataAccountPlayer.PlayerQuest ?? new PlayerQuest();

    private static PlayerAchievement Ever => DataAccountPlayer.PlayerAchievement ?? new PlayerAchievement();

    private bool IsToday => Tabs[0].On;

    private AchievementGroup Group => AchievementGroup.All + Array.FindIndex(Tabs, tab => tab.On) - 1;

    /// <summary>
    /// Click handler: claims the rewards of all completed quests. After that, each press opens one reward chest, so
    /// that the player sees what is in it.
    /// </summary>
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

    /// <summary>Reloads outdated progress. Claiming or buying something can count for other quests.</summary>
    private void FollowNews()
    {
        if (!IsOpened) return;
        if (Today.IsOutdated) AccountDataHandler.GetPlayerData(PlayerDataType.QUEST);
        if (Ever.IsOutdated) AccountDataHandler.GetPlayerData(PlayerDataType.ACHIEVEMENT);
    }

    /// <summary>Reloads the progress after the server has refused a claim.</summary>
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
