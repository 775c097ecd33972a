/*
 * Builds the pairs of label and number that the drop-down lists of the cheat board offer: the
 * label is shown, the number goes to the command. CheatCommandRow passes Instance to a parameter's
 * Choices and copies the result, when the row is built and again when new account data arrives, so
 * the methods read account and tables afresh and store nothing. Where a check finds no account
 * data or no running event, the sequence is empty; the row then shows a "no ..." entry and its
 * command doesn't run.
 */
namespace Eightfold;

/// <summary>Choices for the parameters of cheats, from the current account and tables.</summary>
public sealed class CheatChoices : ICheatChoices
{
    public static readonly CheatChoices Instance = new();

    /// <summary>
    /// Convert.ToInt64 is used because a generic T can't be cast to long. It takes enums of any
    /// underlying type, but throws for an unsigned value beyond the range of long.
    /// </summary>
    public IEnumerable<(string, long)> ValuesOf<T>() where T : struct, Enum =>
        Enum.GetValues<T>().Select(value => (value.ToString(), Convert.ToInt64(value, null)));

    public IEnumerable<(string, long)> Heroes() => Enumerable.Range(0, PlayerHeroes.PlayableCount).Select(hero => (NameOf(hero), (long)hero));

    /// <summary>Starts with an entry for no hero.</summary>
    public IEnumerable<(string, long)> HeroesOrNone() => [("Nobody", -1), .. Heroes()];

    /// <summary>
    /// The type must have a table, since a null from ItemRecords.Of would throw here. The id in the
    /// label tells items of the same name apart.
    /// </summary>
    public IEnumerable<(string, long)> Resources(ResourceType type) => ItemRecords.Of(type)!.All.Select(item => ($"{item.Id} {item.Name}", (long)item.Id));

    /// <summary>All of the player's pets, including those equipped by heroes.</summary>
    public IEnumerable<(string, long)> OwnPets() => DataAccountPlayer.PlayerPets is not { } pets ? [] : pets.UnassignedPets
        .Concat(DataAccountPlayer.PlayerHeroes!.Heroes.SelectMany(hero => hero.Pets))
        .Select(pet => ($"{ItemRecords.Find(ResourceType.Pet, pet.PetId)?.Name} {pet.Level} ({pet.UId})", (long)pet.UId));

    public IEnumerable<(string, long)> OwnHeroes() =>
        DataAccountPlayer.PlayerHeroes?.Heroes.Select(static hero => (NameOf(hero.HeroId), (long)hero.HeroId)) ?? [];

    /// <summary>
    /// PetEggs maps an egg's id to the number owned, so three equal eggs make one entry that ends
    /// in "× 3".
    /// </summary>
    public IEnumerable<(string, long)> OwnEggs() =>
        DataAccountPlayer.PlayerPets?.PetEggs
            .Select(static egg => ($"{ItemRecords.Find(ResourceType.PetEgg, egg.Key)?.Name} × {egg.Value}", (long)egg.Key)) ?? [];

    /// <summary>Each type of gear that the player owns.</summary>
    public IEnumerable<(string, long)> OwnGear() =>
        GetAllGear().DistinctBy(static piece => piece.Id).Select(static piece => ($"{piece.Id} {piece.ItemInfo?.Name}", (long)piece.Id));

    /// <summary>All gear with random bonuses, including worn pieces.</summary>
    public IEnumerable<(string, long)> OwnGearWithBonuses() =>
        GetAllGear().Where(static piece => piece.Bonuses.Count > 0).OrderBy(static piece => piece.UId)
            .Select(static piece => ($"{piece.UId} {piece.ItemInfo?.Name}", (long)piece.UId));

    /// <summary>Stages with labels such as "2-5 Hard".</summary>
    public IEnumerable<(string, long)> Stages(Land land)
    {
        // The last stage is its own successor, which ends the loop. If the ids were 7 and 8, the
        // calls with 0, 7 and 8 would give 7, 8 and 8: two stages are offered, and the starting 0
        // isn't.
        for (int stage = 0, next; (next = land.Config.GetNextStageId(stage)) != stage; stage = next)
        {
            var (_, difficulty, map, number) = CampaignHelper.ExpandFullStageId(next);
            yield return ($"{map}-{number} {difficulty}", next);
        }
    }

    /// <summary>Current quests of an event; empty while it isn't running.</summary>
    public IEnumerable<(string, long)> Quests(LiveEvent liveEvent) => liveEvent.ActiveContext is not { } context ? []
        : liveEvent.Claims.OfType<QuestClaim>().SelectMany(claim => claim.Quests(context)).Select(static quest => (quest.GetDescription(), (long)quest.Id));

    public IEnumerable<(string, long)> DailyQuests() => AssetPaths.DailyQuests.Get()!.Quests.Select(static quest => (quest.GetDescription(), (long)quest.Id));

    public IEnumerable<(string, long)> Achievements() =>
        DataAccountPlayer.PlayerAchievement?.AchievementProgress.Keys
            .Select(static id => ($"{id} {AssetPaths.AchievementData.Get()!.GetAchievementData(id)?.GetDescription()}", (long)id)) ?? [];

    public IEnumerable<(string, long)> PetBingoQuests() => LiveEvents.PetBingo is not { ActiveContext: { } context, TypedProgress: { } board } ? []
        : board.QuestProgress.Values
            .Select(quest =>
                ($"{quest.QuestId} {LiveEvents.PetBingo.Claims.OfType<BingoClaim>().First().GetQuestDescription(quest, context)}", (long)quest.QuestId));

    /// <summary>Buff cards that players choose between waves in Survival 2.</summary>
    public IEnumerable<(string, long)> Cards() =>
        Survival2Tables.Current.Cards.Cards.Select(static card => ($"{card.Id} {card.Rarity}", (long)card.Id));

    /// <summary>
    /// The order matters, because Maps uses the position in this list as its value. It goes by
    /// text, so "map10" comes before "map2".
    /// </summary>
    public List<string> MapNames() => [.. World.Assets.FindFiles("campaign/map", ".xml").Select(static file => Path.GetFileNameWithoutExtension(file)).Order()];

    /// <summary>
    /// Parameters carry only numbers, so a map is given by its index, which must be looked up in
    /// the same sorted list.
    /// </summary>
    public IEnumerable<(string, long)> Maps() => MapNames().Select(static (map, i) => (map, (long)i));

    public IEnumerable<(string, long)> Events() =>
        LiveEvents.All.Values.OrderBy(static liveEvent => liveEvent.Type).Select(static liveEvent => (NameOf(liveEvent), (long)liveEvent.Type));

    /// <summary>Readable name, such as "arena quest".</summary>
    public static string NameOf(LiveEvent liveEvent) => liveEvent.Name.Replace("event_", "").Replace('_', ' ');

    /// <summary>
    /// Keeps both gear lists empty, instead of failing, while there is no inventory.
    /// </summary>
    private static IEnumerable<EquipmentPiece> GetAllGear() => DataAccountPlayer.PlayerInventory is null ? [] : DataAccountPlayer.Account.AllGear();

    private static string NameOf(int hero) => HeroProfile.Of(hero).GetLocalizedName();
}
