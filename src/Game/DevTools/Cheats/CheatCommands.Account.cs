/*
 * Supplies the cheat board's rows for the account. A row either sends requests, through
 * CheatDataHandler.Execute or the game's own handlers, or reads the local account and puts lines
 * on the open board with ShowReport. The board hands each command one flat array with the numbers
 * of its fields in the order of its parameters, so the indices in a lambda must match the
 * parameter list beside it. Drop-down parameters take their entries from CheatChoices, which also
 * decides what kind of id arrives.
 */
using static Eightfold.CheatPage;
using static Eightfold.CheatDataHandler;
using static Eightfold.CheatDataType;

namespace Eightfold;

/// <summary>Cheats for the account, its live events and its quests that do more than pass their parameters to the server.</summary>
public static partial class CheatCommands
{
    /// <summary>
    /// GetEverything sends HeroLevel with each hero and PetCount for each kind of pet.
    /// BagExtensionCount is a number of requests, not of bag slots.
    /// </summary>
    private const int LargeAmount = 99_999_999, HeroLevel = 50, PetCount = 50, BagExtensionCount = 10;

    /// <summary>Item types that <see cref="GetEverything"/> adds, and how many it adds of each item.</summary>
    private static readonly (ResourceType Type, int Number)[] ItemCounts =
    [
        (ResourceType.Costume, 1), (ResourceType.Equipment, 1), (ResourceType.EquipmentFragment, LargeAmount),
        (ResourceType.RandomFragment, LargeAmount), (ResourceType.Rune, LargeAmount),
        (ResourceType.EnhanceCrystal, LargeAmount),
    ];

    /// <summary>Item types with a command each, which lists the items by name.</summary>
    private static readonly (ResourceType Type, string Name)[] BagItemTypes =
    [
        (ResourceType.Equipment, "Gear"), (ResourceType.Rune, "Runes"), (ResourceType.EnhanceCrystal, "Crystals"),
        (ResourceType.ChestItem, "Chests"), (ResourceType.PetEgg, "Eggs"),
        (ResourceType.FoodPet, "Food"), (ResourceType.Costume, "Costumes"), (ResourceType.Avatar, "Portraits"),
    ];

    /// <summary>
    /// The value is the UId of one single pet, not the PetId of its kind, so it must go to code
    /// that looks pets up by UId.
    /// </summary>
    private static CheatParam PetParameter => new("pet") { Choices = static _ => CheatChoices.Instance.OwnPets() };
    /// <summary>
    /// Here the value is the item id of a kind of egg, as eggs are only counted.
    /// </summary>
    private static CheatParam EggParameter => new("egg") { Choices = static _ => CheatChoices.Instance.OwnEggs() };

    /// <summary>
    /// Time is passed in seconds and only forwards: 1 day and 2 hours give 26 * 3600 = 93,600. For
    /// an hour of the day, one day is added before the last remainder, because % keeps a negative
    /// sign in C#. At 15:00, hour 12 gives 43,200 - 54,000 + 86,400 = 75,600, or 21 hours, which is
    /// noon of the next day; at 9:00 it gives 97,200 % 86,400 = 10,800, or 3 hours.
    /// </summary>
    private static CheatCommand[] AccountCommands =>
    [
        new(Wealth, "Get everything there is", _ => GetEverything()),
        .. BagItemTypes.Select(static itemType =>
            new CheatCommand(Wealth, $"{itemType.Name} more, or fewer below 0", values => Execute(ADD_RESOURCE, (int)itemType.Type, values[0], values[1], 0),
                new("what") { Choices = _ => CheatChoices.Instance.Resources(itemType.Type) }, new("number", Default: 1))),
        new(Wealth, "Show more money than there is", values => ResourcesUtil.Instance.AddResource(ResourceType.Money, (int)values[0], values[1]),
            new("money", 1) { Choices = static _ => CheatChoices.Instance.ValuesOf<MoneyType>() }, new("amount", Default: 100)),
        new(Heroes, "Give a pet to a hero", values => PetHandler.EquipPet((int)values[0], (int)values[1]),
            new("hero", 1) { Choices = static _ => CheatChoices.Instance.OwnHeroes() }, PetParameter),
        new(Heroes, "Call a hero's pet back", values => PetHandler.UnEquipPet((int)values[0]),
            new CheatParam("hero", 1) { Choices = static _ => CheatChoices.Instance.OwnHeroes() }),
        new(Heroes, "Look at a pet", values => ShowReport("A PET", Describe((int)values[0])), PetParameter),
        new(Heroes, "Count what pets do for heroes",
            _ => ShowReport("PASSIVE SKILLS", DataAccountPlayer.PlayerPets!.UnassignedPets.CountBy(static pet => pet.PassiveSkillId)
            .Select(static skill => new AccountLine($"Passive skill {skill.Key}", $"{skill.Value} pets")))),
        new(Heroes, "Open eggs",
            values => PetHandler.OpenPetEgg((int)values[0], (int)values[1], hatched => ShowReport("HATCHED", hatched.Pets.SelectMany(Describe))),
            EggParameter, new("number", Default: 1)),
        new(Heroes, "See what an egg can hold", values => ShowEgg(ItemRecords.Find(ResourceType.PetEgg, (int)values[0])!),
            EggParameter) { ClosesBoard = true },
        new(Events, "Let time pass", static values => Execute(PASS_TIME, (values[0] * 24 + values[1]) * 3600),
            new("days", Default: 1), new("hours", Default: 0)),
        new(Events, "Hour of the day",
            static values => Execute(
                PASS_TIME, (values[0] * 3600 - GameManager.GetCurrentTime() % TimeHelper.SecondsInDay + TimeHelper.SecondsInDay) % TimeHelper.SecondsInDay),
            new CheatParam("hour", Default: 12)),
        new(Quests, "All quests of the day done", _ => CompleteAll(SET_READY_QUEST, DataAccountPlayer.PlayerQuest!.QuestProgress)),
        new(Quests, "All achievements reached", _ => CompleteAll(SET_READY_ACHIEVEMENT, DataAccountPlayer.PlayerAchievement!.AchievementProgress)),
    ];

    /// <summary>
    /// Does nothing once the board is gone, for example if it was closed before the eggs were
    /// hatched. Commands that report must therefore leave ClosesBoard off, as the board closes
    /// before the command runs.
    /// </summary>
    private static void ShowReport(string title, IEnumerable<AccountLine> lines) => CheatBoard.Instance?.ShowReport(title, lines);

    private static void CompleteAll(CheatDataType kind, Dictionary<int, QuestProgress> quests)
    {
        // Sends a request for each entry without looking at its progress, so finished quests are
        // sent too. The dictionary must not gain entries during the loop, or the enumeration
        // throws.
        foreach (var quest in quests.Keys) Execute(kind, quest);
    }

    private static void GetEverything()
    {
        foreach (var (type, number) in ItemCounts)
            foreach (var item in ItemRecords.Of(type)!.All) Get(type, item.Id, number);
        // None is a member of the enum like the others and would be requested as a currency
        // without this filter.
        foreach (var money in Enum.GetValues<MoneyType>().Where(static money => money != MoneyType.None)) Get(ResourceType.Money, (int)money, LargeAmount);
        for (var hero = 0; hero < PlayerHeroes.PlayableCount; hero++) Execute(ADD_HERO, hero, HeroLevel);
        for (var step = 0; step < BagExtensionCount; step++) ForgeRequests.EnlargeBag(static () => { });
        foreach (var pet in ItemRecords.Of(ResourceType.Pet)!.All) Get(ResourceType.Pet, pet.Id, PetCount);

        static void Get(ResourceType type, int id, int number) => Execute(ADD_RESOURCE, (int)type, id, number, 1);
    }

    /// <summary>
    /// A pet that a hero has isn't among the unassigned ones, so both places are searched. An
    /// unknown number gives a line that says so.
    /// </summary>
    private static IEnumerable<AccountLine> Describe(int uid) =>
        (DataAccountPlayer.PlayerPets!.UnassignedPets.Find(pet => pet.UId == uid) ?? DataAccountPlayer.PlayerHeroes!.GetPet(uid)) is { } pet
            ? Describe(pet)
            : [new AccountLine($"Nobody has a pet {uid}")];

    private static IEnumerable<AccountLine> Describe(Pet pet)
    {
        var kind = ItemRecords.Find(ResourceType.Pet, pet.PetId)!;
        yield return AccountLine.Title(kind.Name, $"number {pet.UId}, kind {pet.PetId}");
        yield return new AccountLine("Level", $"{pet.Level}, {pet.Exp:N0} experience");
        yield return new AccountLine("Passive skill", $"{pet.PassiveSkillId}");
        // The position of a bonus decides the level that unlocks it. A bonus without a range is
        // left out but still counts: if the second is skipped, the third is still checked with
        // index 2.
        foreach (var (i, bonus) in pet.Bonuses.Index())
            if (AssetPaths.PetBonusRanges.Get()!.Find(bonus.Id, kind.Rarity) is { } range)
                yield return new AccountLine($"From level {StatFormatter.GetRequiredLevel(i)}",
                    $"{StatFormatter.FormatBonusWithStat(range.GetMainStatModifier(bonus))}{(pet.Level >= StatFormatter.GetRequiredLevel(i) ? " (unlocked)"
                        : "")}");
    }

    private static void ShowEgg(ItemRecord egg) =>
        MainMenuCanvas.Open<ModuleUIGachaRate>(PanelType.ChestChances)?.InitData(egg.Name, egg.Description, ItemHelper.GetHatchablePets(egg));
}
