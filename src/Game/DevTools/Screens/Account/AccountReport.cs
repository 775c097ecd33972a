/*
 * Describes the loaded account as lines of text, icons and bars for the developer page. The table
 * of sections is the entry point: the page makes a button from each entry's name and icon and
 * calls its function when that section is shown. The functions are iterators, so they read the
 * account and the clock during enumeration, and calling one again gives current values. They rely
 * on a few helpers at the end, which turn ids, times and enum values into text, and on the
 * account's parts being loaded, because they use them without checking for null.
 */
using System.Globalization;

namespace Eightfold;

/// <summary>Text report of the whole account, in sections.</summary>
internal static partial class AccountReport
{
    /// <summary>Sections of the report. Only available after the account was loaded.</summary>
    public static readonly (string Name, string Icon, Func<IEnumerable<AccountLine>> CreateLines)[] Parts =
    [
        ("PROFILE", "icon_soul", ReportProfile), ("HEROES", "icon_heroes", ReportHeroes), ("BAG", "icon_armour", ReportBag),
            ("CAMPAIGN", "icon_sword", ReportCampaign),
        ("MODES", "icon_tower", ReportModes), ("QUESTS", "icon_quest", ReportQuests), ("ACHIEVEMENTS", "icon_scroll", ReportAchievements),
            ("MAIL", "icon_mail", ReportMail),
        ("FRIENDS", "icon_friends", ReportFriends), ("SHOP", "icon_shop", ReportShop), ("OFFERS", "icon_key", ReportOffers),
            ("EVENTS", "icon_event", ReportEvents),
        ("BOARDS", "icon_arena", ReportLeaderboards), ("STATISTICS", "icon_potion", ReportStatistics),
            ("SERVER, DEVICE", "icon_settings", ReportServerAndDevice),
    ];

    /// <summary>
    /// Marks what needs no more attention: mails that aren't new, events that have ended and
    /// claimed quests.
    /// </summary>
    private static readonly Color InactiveColor = Color.Hex("#8A91A6");

    /// <summary>
    /// Current time in seconds, comparable with the times in the account. It's read anew on each
    /// access, so two uses in one line may be a second apart.
    /// </summary>
    private static long Now => GameManager.GetCurrentTime();

    /// <summary>
    /// Starts with the account's level, whose bar shows the progress to the next one, and ends with
    /// the money it has.
    /// </summary>
    private static IEnumerable<AccountLine> ReportProfile()
    {
        var info = DataAccountPlayer.Account.Info;
        yield return new(info.Name, $"level {info.Level}, {info.GetAccountExp():N0} of {info.GetExpForNextLevel():N0}",
            IconHelper.GetAvatar(info.AvatarId))
            { Progress = info.GetLevelProgress() };
        yield return new("VIP", $"{info.VipLevel} by spending, {info.VipIaaLevel} by ads");
        yield return new("Here since", FormatDate(info.CreatedTime));
        yield return new("Latest login", FormatDate(info.LastLoginTime));
        yield return new("Tutorial", $"step {info.TutorialStep}");
        yield return AccountLine.Title("MONEY");
        // Sorted by the numeric value of the type, so the order doesn't depend on the dictionary.
        // Currencies at 0 are left out, and stamina is the one shown with its maximum.
        foreach (var (type, amount) in info.Money.OrderBy(money => money.Key))
            if (amount > 0)
                yield return CreateItemLine(ResourceType.Money, (int)type,
                    type == MoneyType.Stamina ? $"{amount:N0} of {info.GetMaxStamina():N0}" : $"{amount:N0}");
    }

    /// <summary>
    /// Each hero takes two to four lines: a summary and the skills, then raised stats and equipment
    /// if there are any. The formations follow once, after all heroes.
    /// </summary>
    private static IEnumerable<AccountLine> ReportHeroes()
    {
        var heroes = DataAccountPlayer.PlayerHeroes!;
        foreach (var hero in heroes.Heroes)
        {
            // The main hero is marked both in the text and by the colour, by comparing ids with
            // the selected one.
            yield return new(
                HeroName(hero.HeroId) + (hero.HeroId == heroes.SelectedHeroId ? ", the main hero" : ""),
                $"level {hero.Level}, power {HeroStatCalculator.GetCombatPower(hero.HeroId):N0}",
                HeroProfile.Of(hero.HeroId).SquareIcon)
                {
                    Progress = HeroLevelConfig.GetLevelProgress(hero), Color = hero.HeroId == heroes.SelectedHeroId ? TextColors.Good : Color.White
                };
            yield return new("Skills", Join(hero.LevelsBySkill.Select(skill => $"{skill.Key} at {skill.Value}")));
            // Skipped when nothing was raised, unlike the skills above, which read "none" when
            // empty.
            if (hero.StatUpgradeLevels.Count > 0)
                yield return new("Raised", Join(hero.StatUpgradeLevels.Select(stat => $"{StatFormatter.GetStatName(stat.Key)} {stat.Value}")));
            // Names at most three pieces to keep the line short. With five pieces, three are named
            // and " …" is added; with exactly three, nothing is added.
            if (hero.Equipment.Count > 0)
                yield return new("Wears",
                    Join(hero.Equipment.Values.Select(piece => $"{piece.ItemInfo?.Name} +{piece.Level}").Take(3)) + (hero.Equipment.Count > 3 ? " …" : ""));
        }
        yield return AccountLine.Title("WHO FIGHTS WHERE");
        // Only the mode is taken from the entry; the heroes are looked up through GetOwnFormation,
        // and a mode without heroes reads "none".
        foreach (var (mode, _) in heroes.Formations)
            yield return new(ToReadableText(mode), Join(heroes.GetOwnFormation(mode).Select(hero => HeroName(hero.HeroId))));
    }

    /// <summary>
    /// Lists equipment piece by piece, since each has its own level and state, while other things
    /// are kept as ids with a count.
    /// </summary>
    private static IEnumerable<AccountLine> ReportBag()
    {
        var bag = DataAccountPlayer.PlayerInventory!;
        yield return AccountLine.Title("EQUIPMENT", $"{bag.Equipments.Count} of {bag.MaxGearCount}");
        // The extras appear only if they apply, so an awakened and locked piece could read "+7, 2
        // stars, locked" and a plain one just "+7".
        foreach (var piece in bag.Equipments.BestFirst())
            yield return CreateItemLine(ResourceType.Equipment, piece.Id,
                $"+{piece.Level}{(piece.IsAwakened ? $", {piece.AwakeningStars} stars" : "")}{(piece.IsLocked ? ", locked" : "")}");
        yield return AccountLine.Title("OTHER THINGS");
        foreach (var costume in bag.Costumes) yield return CreateItemLine(ResourceType.Costume, costume, "");
        // An id has a meaning only together with its type, so each dictionary is paired with the
        // type under which names and icons are looked up. Entries aren't filtered: a count of 0
        // would be shown as "× 0".
        foreach (var (type, counts) in ((ResourceType, Dictionary<int, int>)[])[
                     (ResourceType.EnhanceCrystal, bag.EnhanceCrystals), (ResourceType.Rune, bag.Runes), (ResourceType.ChestItem, bag.ChestItems),
                     (ResourceType.ItemSelect, bag.ItemSelects), (ResourceType.RandomFragment, bag.RandomFragments),
                     (ResourceType.EquipmentFragment, bag.EquipmentFragments), (ResourceType.CostumeFragment, bag.CostumeFragments)])
            foreach (var (id, count) in counts) yield return CreateItemLine(type, id, $"× {count:N0}");
        yield return AccountLine.Title("PETS");
        var pets = DataAccountPlayer.PlayerPets!;
        // Only goes through the unassigned pets, so the list needn't contain all that the player
        // has.
        foreach (var pet in pets.UnassignedPets)
            yield return new(ItemTexts.GetName(ResourceType.Pet, pet.PetId), $"level {pet.Level}", IconHelper.GetPetImage(pet));
        foreach (var (egg, count) in pets.PetEggs) yield return CreateItemLine(ResourceType.PetEgg, egg, $"× {count}");
        foreach (var (food, count) in pets.PetFood) yield return CreateItemLine(ResourceType.FoodPet, food, $"× {count}");
    }

    /// <summary>
    /// Shows the next stage and the training first, then the stars of each campaign map, then those
    /// of the lands.
    /// </summary>
    private static IEnumerable<AccountLine> ReportCampaign()
    {
        var campaign = DataAccountPlayer.PlayerCampaign!;
        yield return new("Next stage", StageName(MapLevelManager.Campaign.NextStageId));
        yield return new("Hidden things found", Join(campaign.ArtifactStageIds.Select(StageName)));
        var training = campaign.PlayerTraining;
        // A negative hero id means that nobody is training. This has to be checked first, as there
        // would be no hero to name.
        yield return new("Training", training.HeroId < 0
            ? "nobody"
            : $"{HeroName(training.HeroId)}, {FormatDuration(Now - training.StartTime)} in {StageName(training.StageId)}");
        yield return AccountLine.Title("STARS");
        // The last two digits of a stage's key are its number within the map, so dividing by 100
        // gives the full map id: 1203 and 1207 both belong to 12. Maps without a recorded stage
        // don't appear.
        foreach (var map in campaign.QuestMasks.GroupBy(stage => stage.Key / 100).OrderBy(map => map.Key))
        {
            // The full map id also contains the difficulty, so the same map is listed separately
            // for each difficulty played.
            var (_, difficulty, mapId) = CampaignHelper.ExpandFullMapId(map.Key);
            var stars = CampaignHelper.GetTotalStars(campaign.QuestMasks, map.Key);
            // The maximum counts all configured stages, including those not played yet, so the bar
            // is full only when the whole map has all its stars.
            var maxStars = AssetPaths.CampaignConfig.Get()!.GetStages(mapId, difficulty).Count * UtilityGame.MAX_STARS_PER_STAGE;
            yield return new($"Map {mapId}, {UtilityGame.GetDifficultyName(difficulty)}",
                $"{stars} of {maxStars}{(CampaignExtensions.HasUnclaimedStarReward(map.Key) ? ", a reward waits" : "")}")
                { Progress = (float)stars / maxStars };
            // One star count for each recorded stage, in the order of the stages. Stages without a
            // record leave no gap, so the position in the row isn't always the stage's number.
            yield return new("By stage", string.Join("  ", map.OrderBy(stage => stage.Key).Select(stage => CampaignHelper.GetStarCount(stage.Value))));
        }
        yield return AccountLine.Title("LANDS");
        // Lands without a record of the player are skipped. Stage keys are reduced to map ids as
        // above, and each map is asked only once whether a reward waits; one is enough for the
        // note.
        foreach (var land in Land.All)
            if (land.Player is { } player)
                yield return new(land.Name, $"{player.QuestMasks.Values.Sum(CampaignHelper.GetStarCount)} stars"
                    + (player.QuestMasks.Keys.Select(stage => stage / 100).Distinct().Any(land.HasUnclaimedStarReward) ? ", a reward waits" : ""));
    }

    /// <summary>
    /// Goes through the modes one after the other, each under its own title, with the player's
    /// record of that mode.
    /// </summary>
    private static IEnumerable<AccountLine> ReportModes()
    {
        var arena = DataAccountPlayer.PlayerArena!;
        var (rank, achieved) = (AssetPaths.ArenaRanks.Get()!.GetArenaRank(arena.Elo), DataAccountPlayer.PlayerAchievement!.ArenaAchievementProgress);
        yield return AccountLine.Title("ARENA", $"{arena.Elo:N0} points, {(rank is null ? "no rank" : rank.RewardTiers[0].PositionsTextKey.Localize())}");
        // A rank counts as reached once it's no longer in progress, whether or not its reward was
        // claimed. Of 10 ranks with 6 in progress and 1 done, this gives "4 of 10, 1 to claim".
        yield return new("Ranks reached",
            $"{achieved.Count - achieved.Count(QuestState.Doing)} of {achieved.Count}, {achieved.Count(QuestState.Done)} to claim");
        yield return new("Battles", $"{arena.BattleCount}, lost in a row {arena.LoseStreak}");
        var tower = DataAccountPlayer.PlayerTower!;
        yield return AccountLine.Title("TOWER", $"season {tower.CurrentSeason}");
        // The keys are plain numbers and are cast to the difficulty to get its name.
        foreach (var (difficulty, floor) in tower.CompletedFloors)
            yield return new(UtilityGame.GetDifficultyName((DifficultyLevel)difficulty), $"floor {floor}");
        var survival = DataAccountPlayer.PlayerSurvival!;
        yield return AccountLine.Title("SURVIVAL", $"season {survival.CurrentSeason}");
        yield return new("Best of the season", $"{survival.SeasonHighScore:N0} points, wave {survival.HighScoreWave}");
        yield return new("Best ever", $"{survival.AllTimeHighScore:N0} points");
        yield return new("Talents", Join(survival.TalentLevels.Select(talent => $"{talent.Key} at {talent.Value}")));
        var run = DataAccountPlayer.PlayerSurvival2!;
        yield return AccountLine.Title("GAUNTLET", $"season {run.CurrentSeason}");
        yield return new(HeroName(run.HeroId), $"wave {run.StartWave}, {run.HealthFraction:P0} health", HeroProfile.Of(run.HeroId).SquareIcon)
        {
            Progress = run.HealthFraction
        };
        // The key is the wave and the value the card chosen at it, hence the reversed order in the
        // text.
        yield return new("Cards", Join(run.ChosenCardIds.Select(card => $"{card.Value} at wave {card.Key}")));
        yield return AccountLine.Title("DUNGEONS OF THE DAY");
        var dungeons = DataAccountPlayer.PlayerDailyDungeon!;
        // Dungeons are numbered from 0 to 2 here. The count is fixed, so another dungeon needs a
        // change of this loop.
        for (var dungeon = 0; dungeon < 3; dungeon++)
            yield return new(QuestAchievementHelper.DungeonName(dungeon), $"open up to {dungeons.GetMaxDifficulty(dungeon)}");
    }

    private static IEnumerable<AccountLine> ReportQuests()
    {
        var (quests, data) = (DataAccountPlayer.PlayerQuest!, AssetPaths.DailyQuests.Get()!);
        // The points are kept as a currency of the account, not with the quests; only the claimed
        // chests come from the quest data.
        var points = DataAccountPlayer.Account.Info.GetMoney(MoneyType.QuestPoint);
        yield return new("Points of the day", $"{points} of {data.MaxMilestonePoints}, {quests.ClaimedMilestoneIds.Count} chests claimed",
            IconHelper.GetIcon(ResourceType.Money, (int)MoneyType.QuestPoint))
            { Progress = (float)points / data.MaxMilestonePoints };
        foreach (var quest in quests.QuestProgress.Sorted(data.Quests)) yield return CreateQuestLine(quest, quests.QuestProgress);
    }

    private static IEnumerable<AccountLine> ReportAchievements()
    {
        var progress = DataAccountPlayer.PlayerAchievement!.AchievementProgress;
        yield return new("All of them", $"{DataAccountPlayer.PlayerAchievement.GetCompletedPercent()}%")
        {
            Progress = DataAccountPlayer.PlayerAchievement.GetCompletedPercent() / 100f
        };
        // The ids of claimed achievements are passed on, because they help to decide which
        // achievements are visible. The list may thus change after claiming.
        foreach (var achievement in progress.Sorted(AssetPaths.AchievementData.Get()!.GetVisibleAchievements(AchievementGroup.All,
            progress.GetIds(QuestState.Claimed))))
            yield return CreateQuestLine(achievement, progress);
    }

    /// <summary>
    /// Shared by quests and achievements. The text depends on the state: amounts while in progress,
    /// otherwise whether the reward can still be claimed. The bar uses the recorded progress in
    /// every state, so 3 of 10 gives 0.3.
    /// </summary>
    private static AccountLine CreateQuestLine(BaseQuestData quest, Dictionary<int, QuestProgress> quests)
    {
        var progress = quests.GetProgress(quest.Id);
        return new(quest.GetDescription(), progress.State == QuestState.Doing ? $"{progress.Progress:N0} of {quest.RequiredProgress:N0}"
            : progress.State == QuestState.Done ? "can be claimed"
            : "claimed",
            IconHelper.GetQuestAchievementIcon(quest.IconName))
        {
            Progress = (float)progress.Progress / quest.RequiredProgress,
            Color = progress.State switch { QuestState.Done => TextColors.Good, QuestState.Claimed => InactiveColor, _ => Color.White },
        };
    }

    /// <summary>
    /// Type and id together decide name, icon and the colour of the rarity; the caller supplies
    /// only the text on the right.
    /// </summary>
    private static AccountLine CreateItemLine(ResourceType type, int id, string value) =>
        new(ItemTexts.GetName(type, id), value, IconHelper.GetIcon(type, id))
            { Color = ItemHelper.GetRarityColor(ItemHelper.GetRarity(type, id)) };

    private static string HeroName(int heroId) => HeroProfile.Of(heroId).GetLocalizedName();

    /// <summary>
    /// Splits the combined id and leaves out its first component. Stage 7 of map 3 reads "3-7",
    /// followed by the name of the difficulty.
    /// </summary>
    private static string StageName(int fullStageId)
    {
        var (_, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(fullStageId);
        return $"{map}-{stage} {UtilityGame.GetDifficultyName(difficulty)}";
    }

    /// <summary>
    /// An empty result becomes "none", so that a label never stands without a value.
    /// </summary>
    private static string Join(IEnumerable<string> parts) => string.Join(", ", parts) is { Length: > 0 } all ? all : "none";

    /// <summary>
    /// The invariant culture keeps the names of months in English, like the rest of the report,
    /// whatever language the device uses.
    /// </summary>
    private static string FormatDate(long time) => TimeHelper.ToDate(time).ToString("d MMM yyyy, HH:mm", CultureInfo.InvariantCulture);

    /// <summary>
    /// Negative durations are shown as 0. They can arise when the clock passes an end between the
    /// check and the subtraction, or when the server's clock was set back.
    /// </summary>
    private static string FormatDuration(long seconds) => UtilityGame.FormatDuration(Math.Max(0, seconds), omitsUnits: false, onlyLargestUnit: false);

    /// <summary>Converts an enum value to readable text, such as "EVENT_WEEKLY_CHALLENGE" to "Weekly challenge".</summary>
    private static string ToReadableText<T>(T value) where T : struct, Enum
    {
        var name = value.ToString();
        // A lower-case letter tells the two spellings apart. In mixed case, a word begins where a
        // capital follows a lower-case letter: "AccountExp" becomes "Account exp", but "PVPTicket"
        // stays as it is, because its T follows a capital.
        if (name.Any(char.IsLower))
            return string.Concat(name.Select((character, i) => i > 0 && char.IsUpper(character) && char.IsLower(name[i - 1])
                ? $" {char.ToLowerInvariant(character)}"
                : $"{character}"));
        // The affixes have to go before underscores become spaces, or they would no longer match.
        // Something must remain of the name, since its first character is read next.
        name = name.Replace("EVENT_", "").Replace("RANKING_", "").Replace("_RANKING", "").Replace('_', ' ').ToLowerInvariant();
        return char.ToUpperInvariant(name[0]) + name[1..];
    }
}
