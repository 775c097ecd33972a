using System.Numerics;

namespace Eightfold;

/// <summary>Quest screen: the daily quests with their reward chests, and tabs for the achievements.</summary>
public sealed class ModuleUIQuest : UnanimatedPanel
{
    private CellList<QuestRow> _rows = null!;

    /// <summary>First the daily quests, then one tab for each <see cref="AchievementGroup"/>, beginning with all.</summary>
    [FromTemplate] private Toggle[] Tabs { get; set; } = [];

    /// <summary>Badges with the number of claimable rewards in each tab.</summary>
    [FromTemplate] private SceneObject[] Badges { get; set; } = [];

    [FromTemplate] private DailyQuestTrack DailyTrack { get; set; } = null!;
    [FromTemplate] private ScrollView View { get; set; } = null!;
    [FromTemplate] private Template RowTemplate { get; set; } = null!;
    [FromTemplate] private Button ClaimAllButton { get; set; } = null!;

    private static PlayerQuest DailyQuests => DataAccountPlayer.PlayerQuest ?? new PlayerQuest();

    private static PlayerAchievement Achievements => DataAccountPlayer.PlayerAchievement ?? new PlayerAchievement();

    private bool IsDailyTab => Tabs[0].On;

    private AchievementGroup SelectedGroup => AchievementGroup.All + Array.FindIndex(Tabs, tab => tab.On) - 1;

    /// <summary>
    /// Click handler: claims the rewards of all completed quests. After that, each press opens one reward chest, so
    /// that the player sees what is in it.
    /// </summary>
    public void ClaimAll()
    {
        ClaimAllButton.Interactable = false;
        if (IsDailyTab && !DailyQuests.QuestProgress.Any(QuestState.Done))
            QuestAchievementHandler.ClaimMilestone(DailyQuestTrack.ClaimableChests[0].Id);
        else if (IsDailyTab) QuestAchievementHandler.ClaimAllQuest();
        else QuestAchievementHandler.ClaimAllAchievement();
    }

    protected override void OnCreated()
    {
        _rows = new CellList<QuestRow>(RowTemplate, View.Content, row => row.ClaimPressed = Claim);
        foreach (var tab in Tabs) tab.Changed.Add(isOn =>
        {
            if (!isOn || !IsOpened) return;
            View.ScrollTo(Vector2.Zero);
            ShowList();
        });
        SignalBase.Listen(this, Refresh, QuestSignals.QuestClaimed, QuestSignals.MilestoneClaimed, QuestSignals.AchievementClaimed);
        SessionSignals.ServerNotified.Listen(this, ReloadIfOutdated);
    }

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Main);
        ReloadIfOutdated();
        Tabs[0].On |= !IsReturning;
        DailyTrack.Show(DailyQuests, isInstant: true);
        ShowList();
    }

    protected internal override void OnAccountReloaded() => Refresh();

    private void Claim(IEventStep quest)
    {
        if (IsDailyTab) QuestAchievementHandler.ClaimQuest(quest.Id);
        else QuestAchievementHandler.ClaimAchievement(quest.Id);
    }

    /// <summary>Reloads outdated progress. Claiming or buying something can count for other quests.</summary>
    private void ReloadIfOutdated()
    {
        if (!IsOpened) return;
        if (DailyQuests.IsOutdated) AccountDataHandler.RequestParts(PlayerDataType.QUEST);
        if (Achievements.IsOutdated) AccountDataHandler.RequestParts(PlayerDataType.ACHIEVEMENT);
    }

    private void Refresh()
    {
        if (!IsOpened) return;
        DailyTrack.Show(DailyQuests, isInstant: false);
        ShowList();
    }

    private void ShowList()
    {
        var progress = IsDailyTab ? DailyQuests.QuestProgress : Achievements.AchievementProgress;
        IEnumerable<BaseQuestData> quests = IsDailyTab ? AssetPaths.DailyQuests.Get()!.Quests
            : AssetPaths.AchievementData.Get()!.GetVisibleAchievements(SelectedGroup, progress.GetIds(QuestState.Claimed));
        _rows.Show(progress.Sorted(quests), (row, quest) => row.Show(quest, progress.GetProgress(quest.Id)));
        // All achievements are claimed together, whichever of their tabs is selected.
        ClaimAllButton.Interactable = CountClaimable(IsDailyTab ? 0 : 1) > 0;
        for (var tab = 0; tab < Badges.Length; tab++)
        {
            var claimableCount = CountClaimable(tab);
            Badges[tab].ActiveSelf = claimableCount > 0;
            Badges[tab].Child("label")!.Get<Text>()!.Content = $"{claimableCount}";
        }
    }

    private static int CountClaimable(int tab) => tab == 0
        ? DailyQuests.QuestProgress.Count(QuestState.Done) + DailyQuestTrack.ClaimableChests.Count
        : Achievements.CountClaimable(AssetPaths.AchievementData.Get()!, AchievementGroup.All + tab - 1);
}
