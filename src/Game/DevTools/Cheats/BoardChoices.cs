/*
 * Supplies the entries for the choice parameters of the cheat board as pairs of a text to show and
 * the number that the command receives. The numbers are enum values, record ids, unique ids or
 * positions in a list, and the command must read them in the same sense. Entries come from static
 * records, from the player's account or from live events. Those that depend on the account or a
 * running event give an empty list while that data is null, so the board can be opened early.
 */
namespace Eightfold;

/// <summary>What developers choose from, so that nobody has to know a number by heart.</summary>
public static class BoardChoices
{
    /// <summary>
    /// Converting through Convert accepts an enum of whatever underlying type, which a plain cast
    /// from T would not. Two names with the same value give two entries that both show the same
    /// name.
    /// </summary>
    public static IEnumerable<(string, long)> Of<T>() where T : struct, Enum =>
        Enum.GetValues<T>().Select(value => (value.ToString(), Convert.ToInt64(value, null)));

    /// <summary>
    /// Hero ids are taken to run from 0 to Number - 1 without gaps.
    /// </summary>
    public static IEnumerable<(string, long)> Heroes() => Enumerable.Range(0, PlayerHeroes.Number).Select(hero => (NameOf(hero), (long)hero));

    /// <summary>The first entry is for nobody.</summary>
    public static IEnumerable<(string, long)> HeroesOrNone() => [("Nobody", -1), .. Heroes()];

    /// <summary>
    /// The type must have records, because the result of Of is used without a null check.
    /// </summary>
    public static IEnumerable<(string, long)> Things(TypeResources type) => ItemRecords.Of(type)!.All.Select(thing => ($"{thing.Id} {thing.Name}", (long)thing.Id));

    /// <summary>All that the player has, those of his heroes too.</summary>
    public static IEnumerable<(string, long)> OwnPets() => DataAccountPlayer.PlayerPets is not { } pets ? [] : pets.AllPets
        .Concat(DataAccountPlayer.PlayerHeroes!.Heroes.SelectMany(hero => hero.Pets)).Select(pet => ($"{ItemRecords.Find(TypeResources.Pet, pet.PetId)?.Name} {pet.Level} ({pet.UId})", (long)pet.UId));

    public static IEnumerable<(string, long)> OwnHeroes() => DataAccountPlayer.PlayerHeroes?.Heroes.Select(static hero => (NameOf(hero.HeroId), (long)hero.HeroId)) ?? [];

    /// <summary>
    /// The number is the kind of egg, while the count only appears in the text.
    /// </summary>
    public static IEnumerable<(string, long)> OwnEggs() =>
        DataAccountPlayer.PlayerPets?.PetEggs.Select(static egg => ($"{ItemRecords.Find(TypeResources.PetEgg, egg.Key)?.Name} × {egg.Value}", (long)egg.Key)) ?? [];

    /// <summary>Each kind of gear that the player has.</summary>
    public static IEnumerable<(string, long)> OwnGear() => Pieces().DistinctBy(static piece => piece.Id).Select(static piece => ($"{piece.Id} {piece.ItemInfo?.Name}", (long)piece.Id));

    /// <summary>Every single piece that has something to be drawn anew, also those that are worn.</summary>
    public static IEnumerable<(string, long)> OwnPieces() =>
        Pieces().Where(static piece => piece.ListOpt.Count > 0).OrderBy(static piece => piece.UId).Select(static piece => ($"{piece.UId} {piece.ItemInfo?.Name}", (long)piece.UId));

    /// <summary>"2-5 Hard".</summary>
    public static IEnumerable<(string, long)> Stages(Land land)
    {
        // Starts at 0 and follows GetNextStage until it returns the stage it was given, which
        // marks the end. A land without a stage after 0 therefore yields nothing.
        for (int stage = 0, next; (next = land.Config.GetNextStage(stage)) != stage; stage = next)
        {
            // The full id is only taken apart for the text; the entry keeps it whole, as the start
            // command needs it.
            var (_, difficulty, map, number) = CampaignHelper.ExpandFullStageId(next);
            yield return ($"{map}-{number} {difficulty}", next);
        }
    }

    /// <summary>Every quest that an event asks for now; none while it doesn't run.</summary>
    public static IEnumerable<(string, long)> Quests(LiveEvent live) => live.Now is not { } now ? []
        : live.Claims.OfType<QuestClaim>().SelectMany(claim => claim.Quests(now)).Select(static quest => (quest.GetDescription(), (long)quest.Id));

    public static IEnumerable<(string, long)> DailyQuests() => Loaders.QuestData.Get()!.QuestData.Select(static quest => (quest.GetDescription(), (long)quest.Id));

    public static IEnumerable<(string, long)> Achievements() =>
        DataAccountPlayer.PlayerAchievement?.AchievementProgress.Keys.Select(static id => ($"{id} {Loaders.AchievementData.Get()!.GetAchievementData(id)?.GetDescription()}", (long)id)) ?? [];

    /// <summary>
    /// Needs both a running event and the player's board. The texts come from the first BingoClaim,
    /// so the event must have one whenever there are quests.
    /// </summary>
    public static IEnumerable<(string, long)> PetBingo() => LiveEvents.PetBingo is not { Now: { } now, Player: { } board } ? []
        : board.QuestProgress.Values.Select(quest => ($"{quest.QuestId} {LiveEvents.PetBingo.Claims.OfType<BingoClaim>().First().TextOf(quest, now)}", (long)quest.QuestId));

    /// <summary>Those that are chosen between the waves.</summary>
    public static IEnumerable<(string, long)> Cards() => Survival2DataCollection.Current.Cards.Cards.Select(static card => ($"{card.Id} {card.Rarity}", (long)card.Id));

    /// <summary>
    /// Sorted because a map is chosen by its position: the list is built again when the command
    /// runs, and the same position has to lead to the same name.
    /// </summary>
    public static List<string> MapNames() => [.. World.Assets.Files("campaign/map", ".xml").Select(static file => Path.GetFileNameWithoutExtension(file)).Order()];

    /// <summary>
    /// The number is an index into MapNames, not an id.
    /// </summary>
    public static IEnumerable<(string, long)> Maps() => MapNames().Select(static (map, i) => (map, (long)i));

    public static IEnumerable<(string, long)> Events() => LiveEvents.All.Values.OrderBy(static live => live.Type).Select(static live => (NameOf(live), (long)live.Type));

    /// <summary>"arena quest".</summary>
    public static string NameOf(LiveEvent live) => live.Name.Replace("event_", "").Replace('_', ' ');

    /// <summary>
    /// Own is only read once the inventory is there, so OwnGear and OwnPieces are empty before
    /// that.
    /// </summary>
    private static IEnumerable<PlayerEquipment> Pieces() => DataAccountPlayer.PlayerInventory is null ? [] : DataAccountPlayer.Own.Pieces();

    private static string NameOf(int hero) => HeroBannerInfo.Of(hero).GetHeroNameLocalized();
}
