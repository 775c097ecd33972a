namespace Eightfold;

/// <summary>Popup with the one-time reward for completing an event.</summary>
public sealed class ModuleUIEventGift : AnimatorUGUIPanel
{
    private CellList<Image> _quests = null!;

    public GameEventType Event { get; set; }

    /// <summary>Whether the popup closes once the player has claimed or bought the reward.</summary>
    public bool EndsWithIt { get; set; }

    [FromTemplate] private GiftBlock Gift { get; set; } = null!;

    /// <summary>Mark for each quest that must be completed for the reward.</summary>
    [FromTemplate] private Template QuestTemplate { get; set; } = null!;
    [FromTemplate] private Transform Quests { get; set; } = null!;

    [FromTemplate] private Text Done { get; set; } = null!;

    private LiveEvent Live => LiveEvents.All[Event];

    protected override void OnCreated()
    {
        _quests = new CellList<Image>(QuestTemplate, Quests);
        AnySignal.Listen(this, Refresh, LiveEventSignals.GetDataEvent, ShopSignals.Changed);
        if (!EndsWithIt) return;
        Live.Claimed.Listen(this, Withdraw);
        ShopSignals.Bought.Listen(this, Withdraw);
    }

    protected override void OnShow()
    {
        if (Live.Now is { } now) WithdrawAt(now.Run.EndTime);
        Refresh();
    }

    private void Refresh()
    {
        if (!IsOpened || Live is not { Now: { } now, Standing: { } standing }) return;
        Gift.Show(Live, standing, now);
        var quests = standing is IEventQuests { QuestProgress.Values: { } asked }
            ? asked.Select(quest => quest.State != QuestState.Doing).OrderDescending().ToList()
            : [];
        var done = quests.Count(isDone => isDone);
        _quests.Show(quests, (mark, isDone) => mark.Color = isDone ? Ink.Gold : Ink.Faint);
        Done.Content = quests.Count == 0 ? "" : $"{done}/{quests.Count}";
        Done.Color = done == quests.Count ? Ink.Good : Ink.Bad;
    }
}
