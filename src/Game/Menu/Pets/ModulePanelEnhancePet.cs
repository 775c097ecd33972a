/*
 * Lets the player choose food items and spare pets, previews the resulting level and sends the
 * feeding request. The selection is the shared state: Fill, AddFood and a press on a slot change
 * it, and Refresh then derives the bars, slots, inventory, hint and price from it. Feed asks for
 * confirmation where needed and passes on to Send, which clears the selection after success and
 * plays the effects. Open must set the pet first, because the rest looks it up in the account by
 * its id.
 */
namespace Eightfold;

/// <summary>Screen for feeding a pet, which raises its level.</summary>
public sealed class ModulePanelEnhancePet : UnanimatedPanel
{
    private const float StatTextIntervalSeconds = 0.1f;

    /// <summary>
    /// Each entry stands for a single unit, so three of the same food are three entries. The slots,
    /// the experience sum and the counts in the request depend on this.
    /// </summary>
    private readonly List<IInventoryEntry> _selectedFood = [];
    private CellList<InventoryCell> _foodCells = null!;
    /// <summary>
    /// Only the id is kept and the pet is looked up anew, so that the screen works with the
    /// account's present data. The lookup gives null once the pet is gone.
    /// </summary>
    private int _petUId;

    [FromTemplate] private PetFigure Figure { get; set; } = null!;
    [FromTemplate] private Text NameText { get; set; } = null!;
    [FromTemplate] private Text LevelText { get; set; } = null!;
    [FromTemplate] private Text GainText { get; set; } = null!;

    /// <summary>Part of the experience bar for the current amount.</summary>
    [FromTemplate] private UiTransform CurrentExpBar { get; set; } = null!;

    /// <summary>Part of the experience bar for the amount after feeding.</summary>
    [FromTemplate] private UiTransform NewExpBar { get; set; } = null!;

    /// <summary>Slots of the selected food.</summary>
    [FromTemplate] private SceneObject FoodSlots { get; set; } = null!;

    [FromTemplate] private Template CellTemplate { get; set; } = null!;
    [FromTemplate] private Text CountText { get; set; } = null!;
    [FromTemplate] private ModuleShowInventory Inventory { get; set; } = null!;
    [FromTemplate] private Text Hint { get; set; } = null!;
    [FromTemplate] private Button FeedButton { get; set; } = null!;
    [FromTemplate] private Text PriceText { get; set; } = null!;

    /// <summary>Message that the pet has reached its maximum level.</summary>
    [FromTemplate] private SceneObject MaxLevelMessage { get; set; } = null!;

    /// <summary>Effect after feeding.</summary>
    [FromTemplate] private SceneObject FeedingEffect { get; set; } = null!;

    /// <summary>Effect for a pet that has become an adult.</summary>
    [FromTemplate] private SceneObject AdultEffect { get; set; } = null!;

    private static IAccount Account => DataAccountPlayer.Account;

    private static RuleBook Rules => DataAccountPlayer.Rules;

    private Pet? FedPet => Account.FindPet(_petUId);

    /// <summary>
    /// Pets are sent by their ids and food as a count per food id. Two units of food 3 and one of
    /// food 5 become 3: 2 and 5: 1.
    /// </summary>
    private PetUpgradeMessage FeedingRequest => new()
    {
        PetUId = _petUId, ConsumedPetUIds = [.. _selectedFood.OfType<Pet>().Select(pet => pet.UId)],
        FoodCounts = _selectedFood.OfType<Resource>().GroupBy(food => food.Id).ToDictionary(same => same.Key, same => same.Count()),
    };

    private int ExpGain => _selectedFood.Sum(ExpOf);

    public static void Open(Pet pet)
    {
        if (MainMenuCanvas.Open<ModulePanelEnhancePet>(PanelType.PetEnhancePanel) is not { } screen) return;
        screen._petUId = pet.UId;
        screen._selectedFood.Clear();
        screen.Figure.Show(pet);
        screen.Refresh();
    }

    /// <summary>
    /// Click handler: selects food automatically. It stops when the slots are full, the maximum level is reached or the
    /// money runs out. The most nutritious food comes first, as long as all of its experience is needed. Then follows the
    /// least nutritious. Pets are never selected automatically.
    /// </summary>
    public void Fill()
    {
        if (FedPet is not { } pet) return;
        // The limit covers the whole selection, including food that the player chose before
        // pressing.
        var maxFood = Account.Info.CountAffordable(PetFeeding.CostOf(pet, Rules), PetFeeding.MaxFood);
        var levels = PetFeeding.LevelsOf(pet, Rules);
        // Experience still missing without any food. The gain of the selection is subtracted anew
        // before each unit is added.
        var neededExp = levels.GetLevelStats(levels.MaxLevel).RequiredExp - pet.Exp;
        // With 250 missing and plenty of food worth 100 and 30, this pass takes 100, 100 and 30,
        // which leaves 20. The next pass adds one more 30, because any missing experience is
        // enough for it, and so reaches the maximum with little waste.
        foreach (var food in GetFood().OrderByDescending(ExpOf)) AddWhileNeeded(food, ExpOf(food));
        foreach (var food in GetFood().OrderBy(ExpOf)) AddWhileNeeded(food, minNeededExp: 1);
        Refresh();

        // The list is copied before food is added, as the available amounts depend on the
        // selection. The second pass calls this again and so sees what the first one left.
        List<Resource> GetFood() => [.. AvailableFood(pet).OfType<Resource>()];

        void AddWhileNeeded(Resource food, int minNeededExp)
        {
            for (var i = 0; i < food.Value && _selectedFood.Count < maxFood && neededExp - ExpGain >= minNeededExp; i++)
                _selectedFood.Add(new Resource(food.Type, food.Id, 1));
        }
    }

    protected override void OnCreated()
    {
        _foodCells = new CellList<InventoryCell>(CellTemplate, FoodSlots.Transform, cell => cell.SetOnClick(pressed =>
        {
            // Takes out one entry, even if several units of the same food are selected.
            if (pressed.Entry is { } food) _selectedFood.Remove(food);
            Refresh();
        }));
        FeedButton.Clicked.Add(_ => Feed());
    }

    /// <summary>Updates the screen when the player returns, possibly with currency bought in the meantime.</summary>
    protected override void OnShow()
    {
        if (IsReturning) Refresh();
    }

    /// <summary>
    /// Turns the effects off so that they aren't still on when the screen is shown again.
    /// </summary>
    protected override void OnHide() => FeedingEffect.ActiveSelf = AdultEffect.ActiveSelf = false;

    protected internal override void OnAccountReloaded()
    {
        if (FedPet is null)
        {
            CloseThis();
            return;
        }
        // The player may have lost some of the selected food.
        if (!PetFeeding.Feed(Account, FeedingRequest, Rules).IsPossible) _selectedFood.Clear();
        Refresh();
    }

    private static int ExpOf(IInventoryEntry food) => PetFeeding.GetExpGain(food, Rules);

    /// <summary>
    /// Judges the level by the food selected so far. The last unit may therefore exceed the maximum
    /// level, but none can follow it.
    /// </summary>
    private bool CanAddFood(Pet pet) => _selectedFood.Count < PetFeeding.MaxFood && LevelAfterFeeding(pet).Level < PetFeeding.LevelsOf(pet, Rules).MaxLevel;

    private PetLevelStats LevelAfterFeeding(Pet pet)
    {
        var levels = PetFeeding.LevelsOf(pet, Rules);
        // Experience is a running total over all levels, so the gain is simply added before the
        // level is looked up.
        return levels.GetLevelStats(levels.GetLevel(pet.Exp + ExpGain));
    }

    /// <summary>
    /// Selected units are subtracted: of 5 owned with 2 selected, 3 remain, and a food with none
    /// left disappears. The pet being fed and pets already selected are left out too.
    /// </summary>
    private IEnumerable<IInventoryEntry> AvailableFood(Pet pet) => Account.Pets.PetFood
        .Select(food =>
            new Resource(ResourceType.FoodPet, food.Key, food.Value - _selectedFood.Count(selected => selected is Resource && selected.GetId() == food.Key)))
        .Where(food => food.Value > 0)
        .OrderByDescending(food => food.Id)
        .Concat<IInventoryEntry>(Account.Pets.UnassignedPets.Where(other => other != pet && !_selectedFood.Contains(other)).WorstFirst());

    private void AddFood(IInventoryEntry food)
    {
        if (FedPet is not { } pet) return;
        if (CanAddFood(pet)) _selectedFood.Add(ItemHelper.WithSingleCount(food));
        else Toasts.Show((_selectedFood.Count < PetFeeding.MaxFood ? "pet_is_full" : "cant_add_more").Localize());
        Refresh();
    }

    private void Refresh()
    {
        if (FedPet is not { } pet) return;
        var record = ItemRecords.Find(ResourceType.Pet, pet.PetId)!;
        var levels = PetFeeding.LevelsOf(pet, Rules);
        // Evaluated here only to learn whether the selection can be fed and what it costs. The
        // request itself goes out in Send.
        var change = PetFeeding.Feed(Account, FeedingRequest, Rules);
        var (currentLevel, newLevel) = (levels.GetLevelStats(pet.Level), LevelAfterFeeding(pet));
        (NameText.Content, NameText.Color) = (record.Name, ItemHelper.GetRarityColor(record.Rarity));
        LevelText.Content = $"{TextKeys.LEVEL.Localize()} {pet.Level}"
            + (newLevel.Level > pet.Level ? $" <color={TextColors.Good}>→ {newLevel.Level}</color>" : "")
            + $"<color={TextColors.Secondary}>/{levels.MaxLevel}</color>";
        ShowBar(pet.Exp, pet.Exp + ExpGain, currentLevel, newLevel, levels);
        GainText.Content = _selectedFood.Count == 0 ? "" : $"+{UtilityGame.AbbreviateWithDecimals(ExpGain)}";
        // Goes through all slots, not just the filled ones, so that slots freed by a removal are
        // emptied.
        for (var i = 0; i < PetFeeding.MaxFood; i++)
        {
            var cell = _foodCells.ActivateCell(i);
            if (i < _selectedFood.Count) cell.LoadItem(_selectedFood[i]);
            else cell.ShowEmpty();
        }
        CountText.Content = $"{_selectedFood.Count}<color={TextColors.Muted}>/{PetFeeding.MaxFood}</color>";
        Inventory.Show([.. AvailableFood(pet)], cell => AddFood(cell.Entry!));
        // While feeding isn't possible, for example with nothing selected, the price comes from
        // the pet alone.
        var cost = change.IsPossible ? change.Costs[0] : PetFeeding.CostOf(pet, Rules);
        var isEnough = Account.Info.CanAfford(cost);
        MaxLevelMessage.ActiveSelf = pet.Level >= levels.MaxLevel;
        FeedButton.Interactable = change.IsPossible && isEnough;
        // The first matching case wins: maximum level, then lack of money, then a valid selection,
        // then missing food. It reads the message and the inventory, so both must be updated
        // before it.
        Hint.Content = MaxLevelMessage.ActiveSelf ? ""
            : !isEnough ? LogicCode.NOT_ENOUGH_RESOURCES.Localize()
            : change.IsPossible ? ""
            : (Inventory.Data.Count > 0 ? "choose_pet_food" : "no_pet_food").Localize();
        PriceText.Content = isEnough ? UtilityGame.AbbreviateWithDecimals(cost.Value)
            : $"<color={TextColors.Bad}>{UtilityGame.AbbreviateWithDecimals(cost.Value)}</color>";
    }

    /// <summary>Shows the experience within the level that the pet would reach, with separate bars for the current experience and the gain.</summary>
    private void ShowBar(long currentExp, long newExp, PetLevelStats currentLevel, PetLevelStats newLevel, PetLevelTable levels)
    {
        var isMaxLevel = newLevel.Level >= levels.MaxLevel;
        // There is no level after the last one. The bars are then set to fixed values, so the
        // fraction, which would divide by zero, isn't calculated.
        var nextLevelExp = isMaxLevel ? newLevel.RequiredExp : levels.GetLevelStats(newLevel.Level + 1).RequiredExp;
        // If level 3 starts at 200 and level 4 at 300, a pet with 250 that gains 30 gets bars up
        // to 0.5 and 0.8. If it gains 70 and level 5 starts at 500, the bars show level 4: 0 for
        // the current part and 0.1 for the new one.
        CurrentExpBar.AnchorMax = CurrentExpBar.AnchorMax with { X = newLevel.Level > currentLevel.Level ? 0 : isMaxLevel ? 1 : FractionOf(currentExp) };
        NewExpBar.AnchorMax = NewExpBar.AnchorMax with { X = _selectedFood.Count == 0 ? 0 : isMaxLevel ? 1 : FractionOf(newExp) };

        float FractionOf(long reached) => (float)(reached - newLevel.RequiredExp) / (nextLevelExp - newLevel.RequiredExp);
    }

    /// <summary>Asks for confirmation if valuable pets would be used up.</summary>
    private void Feed() => SpendingPrompt.ConfirmIfValuable(_selectedFood.OfType<Pet>(), "use_up_precious", Send);

    private void Send()
    {
        if (FedPet is not { } pet) return;
        // Level and adulthood are read before the request, because the callback compares them with
        // the pet after feeding.
        var (levels, wasAdult) = (PetFeeding.LevelsOf(pet, Rules), pet.IsAdult);
        var previousLevel = levels.GetLevelStats(pet.Level);
        PetHandler.UpgradePet(FeedingRequest, () =>
        {
            // The food is used up, so the selection is cleared even if the screen was closed in
            // the meantime. The effects need an open screen and an existing pet.
            _selectedFood.Clear();
            if (!IsOpened || FedPet is not { } fed) return;
            Celebrate(fed, isGrownUp: fed.IsAdult && !wasAdult);
            Start(ShowStatChanges(previousLevel, levels.GetLevelStats(fed.Level)));
            Refresh();
        });
    }

    private void Celebrate(Pet fed, bool isGrownUp)
    {
        SoundManager.Instance.PlaySound(isGrownUp ? SoundType.ClaimReward : SoundType.LevelUpHero);
        // Both go off first, so that an effect still on from the previous feeding is switched on
        // anew.
        FeedingEffect.ActiveSelf = AdultEffect.ActiveSelf = false;
        (FeedingEffect.ActiveSelf, AdultEffect.ActiveSelf) = (true, isGrownUp);
        Figure.Show(fed);
        Figure.PlayHappyAnimation();
    }

    /// <summary>Shows a rising text for each stat that has changed, one after the other.</summary>
    private static IEnumerator<Wait> ShowStatChanges(PetLevelStats previousLevel, PetLevelStats currentLevel)
    {
        foreach (var (stat, value) in currentLevel.Stats)
        {
            // Stats are fractions: a rise from 0.05 to 0.0625 is shown as +1.25%.
            var change = MathF.Round((value - previousLevel.GetStat(stat)) * 100, 2);
            // Skips changes that round to zero, and stats that the previous level didn't have.
            if (change == 0 || previousLevel.Stats.TrueForAll(other => other.Stat != stat)) continue;
            // The sign is part of the colour strings, so the number itself is written without one.
            PopupManager.Instance.StatChangeTexts.ShowStatChange(string.Create(
                Text.Culture, $"<color={(change > 0 ? "#20D712>+" : "#FF0D00>-")}{MathF.Abs(change):0.##}% {StatFormatter.GetStatName(stat)}</color>"));
            // The pause follows only a text that was shown; skipped stats cause no delay.
            yield return Wait.Seconds(StatTextIntervalSeconds);
        }
    }
}
