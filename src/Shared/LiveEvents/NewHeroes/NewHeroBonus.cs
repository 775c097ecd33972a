namespace Eightfold;

/// <summary>Newly released hero, and the bonus to the experience that this hero earns in the campaign.</summary>
public sealed class NewHeroBonus : SheetAsset<NewHeroBonus>
{
    public int HeroId { get; private set; }

    public float ExpMultiplier { get; private set; }

    /// <summary>Returns the new hero and the experience bonus while the bonus event runs; null otherwise.</summary>
    public static NewHeroBonus? GetActive(PlayerContext player) => Find(GameEventType.EVENT_RUDEVAV_TRAINING, player);

    /// <summary>Returns the id of the newly released hero while any of the release events runs; null for none.</summary>
    public static int? GetNewHeroId(PlayerContext player) =>
        EventGroups.RudevavRelease.Select(eventType => Find(eventType, player)).FirstOrDefault(bonus => bonus is not null)?.HeroId;

    /// <summary>Applies the bonus to the new hero's experience from a campaign battle.</summary>
    public static void Apply(List<Resource> earned, PlayerContext player)
    {
        if (GetActive(player) is not { } bonus) return;
        foreach (var reward in earned)
            if (reward.Type == ResourceType.HeroExp && reward.Id == bonus.HeroId) reward.Value = (long)(reward.Value * bonus.ExpMultiplier);
    }

    private static NewHeroBonus? Find(GameEventType eventType, PlayerContext player) => player.Events.GetActiveRun(eventType, player.Rules.Now) is { } run
        ? player.Rules.Get(AssetPaths.NewHeroBonuses).GetEventCollection(run.DataId)?.Content : null;

    protected override void LoadData(List<SheetRow> rows) => (HeroId, ExpMultiplier) = (rows[0].Int("hero_id_bonus"), rows[0].Float("multi_exp", fallback: 1));
}
