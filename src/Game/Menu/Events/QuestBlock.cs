namespace Eightfold;

/// <summary>Of quests that come in turn, the present one and the way to where it is done.</summary>
public sealed class QuestBlock : EventBlock
{
    [FromTemplate] private QuestRow Row { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventMoment now)
    {
        var progress = ((IEventQuests)standing).QuestProgress;
        var present = live.Claims[0].Steps(now).Cast<EventQuestData>().FirstOrDefault(quest => progress.Progress(quest.Id).State == QuestState.Doing);
        Row.Object.ActiveSelf = present is not null;
        if (present is not null) Row.Show(present, progress.Progress(present.Id));
    }
}
