namespace Eightfold;

/// <summary>The days around a new hero: whose they are, and how many times as much he learns in the campaign.</summary>
public sealed class HeroTraining : SheetAsset<HeroTraining>
{
    public int HeroId { get; private set; }

    public float Times { get; private set; }

    /// <summary>Null while nobody learns faster.</summary>
    public static HeroTraining? Of(Buyer player) => In(GameEventType.EVENT_RUDEVAV_TRAINING, player);

    /// <summary>The new hero, as long as any of his events runs; null for nobody.</summary>
    public static int? NewHero(Buyer player) => EventSeasons.NewRudevav.Select(live => In(live, player)).FirstOrDefault(days => days is not null)?.HeroId;

    /// <summary>What each hero has learned in a fight of the campaign is raised for the new one.</summary>
    public static void Teach(List<Resource> earned, Buyer player)
    {
        if (Of(player) is not { } training) return;
        foreach (var lesson in earned)
            if (lesson.Type == TypeResources.HeroExp && lesson.Id == training.HeroId) lesson.Value = (long)(lesson.Value * training.Times);
    }

    private static HeroTraining? In(GameEventType live, Buyer player) => player.Events.Running(live, player.Rules.Now) is { } run
        ? player.Rules.Get(Loaders.EventNewHeroTrainingData).GetEventCollection(run.DataId)?.Content : null;

    protected override void LoadData(List<SheetRow> rows) => (HeroId, Times) = (rows[0].Int("hero_id_bonus"), rows[0].Float("multi_exp", missing: 1));
}
