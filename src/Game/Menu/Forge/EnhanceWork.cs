/*
 * Keeps the chosen materials in _fire and computes the preview, the price and the message to the
 * server from them. Choose and Fill put materials in through Add, which refuses what is not
 * allowed, and clicking a slot takes one out. Show displays what the piece would become, and Do
 * sends the message, after a question where gear requires it. Finish empties the selection once
 * the server has answered, and Begin does so when the view starts.
 */
namespace Eightfold;

/// <summary>Forge view that enhances a piece of gear by using up crystals and other gear.</summary>
public sealed class EnhanceWork : ForgeWork
{
    private const int LevelsToBonus = 5;

    /// <summary>
    /// Every entry stands for one unit, because Add stores a single one of what it is given. The
    /// number of entries is thus also the number of occupied slots.
    /// </summary>
    private readonly List<ICellViewInventoryData> _fire = [];
    private CellList<ModuleItemAccessory> _cells = null!;

    /// <summary>Selects materials automatically.</summary>
    [FromTemplate] public UiTransform FillButton { get; private set; } = null!;

    [FromTemplate] private Text NameText { get; set; } = null!;
    [FromTemplate] private Text LevelText { get; set; } = null!;

    /// <summary>Experience bar: the current amount.</summary>
    [FromTemplate] private UiTransform Held { get; set; } = null!;

    /// <summary>Experience bar: the amount after enhancing.</summary>
    [FromTemplate] private UiTransform Won { get; set; } = null!;

    [FromTemplate] private Text WonText { get; set; } = null!;
    [FromTemplate] private Text MainName { get; set; } = null!;
    [FromTemplate] private Text MainValue { get; set; } = null!;

    /// <summary>Slots of the selected materials.</summary>
    [FromTemplate] private SceneObject Fire { get; set; } = null!;

    [FromTemplate] private UiTransform Flames { get; set; } = null!;
    [FromTemplate] private Template CellTemplate { get; set; } = null!;

    public override string Title => "feed_fire".Localize();

    public override string Count => $"{_fire.Count}<color={Ink.Faint}>/{Enhancing.MaxMaterials}</color>";

    /// <summary>
    /// Reports the level limit first, then whether the player can pay for at least one material.
    /// </summary>
    public override string Hint => Piece.Level >= Rules.MaxLevelOf(Piece) ? "max_item_level_reach".Localize()
        : Account.Info.IsEnough(Price) ? "choose_food".Localize() : LogicCode.NOT_ENOUGH_RESOURCES.Localize();

    public override string Verb => "enhance".Localize();

    /// <summary>
    /// Rebuilt from the current selection on each access, so it must be read again after _fire
    /// changes.
    /// </summary>
    public override AccountChange Deal => Enhancing.Enhance(Account, Message, Rules);

    /// <summary>
    /// Offers what is left after the selection: 4 crystals owned and 4 selected leaves 0, and the
    /// entry is dropped. Gear follows the crystals, without the piece being enhanced and without
    /// what is already in _fire.
    /// </summary>
    public override IEnumerable<ICellViewInventoryData> Things => ItemRecords.Of(TypeResources.EnhanceCrystal)!.All.Reverse()
        .Select(crystal => (ICellViewInventoryData)new Resource(TypeResources.EnhanceCrystal, crystal.Id,
            Account.Bag.GetCount(TypeResources.EnhanceCrystal, crystal.Id) - Fed(crystal.Id)))
        .Where(crystal => crystal.GetValue() > 0)
        .Concat(Account.Bag.Equipments.Where(piece => piece != Piece && !_fire.Contains(piece)).WeakestFirst());

    /// <summary>
    /// Equal crystals are merged into a count per id, while each piece of gear is listed by its own
    /// unique id.
    /// </summary>
    private ItemUpgradeMessage Message => new()
    {
        ItemUId = Piece.UId, ListItemsUIds = [.. _fire.OfType<PlayerEquipment>().Select(piece => piece.UId)],
        ListCrystalsIds = _fire.OfType<Resource>().GroupBy(crystal => crystal.Id).ToDictionary(same => same.Key, same => same.Count()),
    };

    /// <summary>Price for each material used.</summary>
    private Money Price => Rules.Get(Loaders.ItemEnhanceData).GetCost(Piece.Rarity);

    /// <summary>
    /// Summed on each access, so LevelAfter includes a material as soon as it has been added.
    /// </summary>
    private int Gain => _fire.Sum(GainOf);

    public override void Begin() => _fire.Clear();

    public override void Choose(ICellViewInventoryData thing) => Add(thing);

    /// <summary>
    /// Click handler: selects materials until the next bonus is unlocked, the slots are full or the money runs out.
    /// Each material costs the same, so the largest crystals come first, as long as all of their experience is needed.
    /// Then follow the smallest ones, and at last gear that no hero needs.
    /// </summary>
    public void Fill()
    {
        // The number of materials that the money covers, capped by the slots. It is compared with
        // the full size of _fire, so earlier choices use it up too.
        var most = Account.Info.CountAffordable(Price, Enhancing.MaxMaterials);
        // Level 12 gives (12 / 5 + 1) * 5 = 15. A piece at exactly 10 also aims for 15, since the
        // bonus at 10 is already unlocked.
        var goal = Math.Min(Rules.MaxLevelOf(Piece), (Piece.Level / LevelsToBonus + 1) * LevelsToBonus);
        // Adding the crystal's gain minus 1 tests whether it would be used up completely. If 130
        // are missing, a crystal of 100 passes once: 0 + 99 is too little, but 100 + 99 is too
        // much for a second one.
        foreach (var crystal in Things.OfType<Resource>().OrderByDescending(GainOf).ToList()) AddWhileNeeded(crystal, spare: GainOf(crystal) - 1);
        var wanted = BestGear.Wanted(Account);
        // Things is evaluated again here, so crystals from the first pass are already subtracted.
        // Crystals sort before gear, each from the smallest gain, which keeps the excess low when
        // the goal is passed.
        foreach (var food in Things.Where(food => IsPlain(food) && !(food is PlayerEquipment piece && wanted.Contains(piece.UId)))
            .OrderBy(food => food is PlayerEquipment).ThenBy(GainOf).ToList()) AddWhileNeeded(food, spare: 0);
        Forge.Refresh();

        void AddWhileNeeded(ICellViewInventoryData food, int spare)
        {
            // All three limits are checked before each unit: the stock of this entry, the
            // affordable number and the goal.
            for (var i = 0; i < food.GetValue() && _fire.Count < most && Enhancing.LevelAfter(Piece, Gain + spare, Rules).Level < goal; i++) Add(food);
        }
    }

    public override void Show()
    {
        // Both values describe the piece after the selection is used up; without materials they
        // equal its present state.
        var (then, exp) = Enhancing.LevelAfter(Piece, Gain, Rules);
        // The lower bound of 1 prevents a division by zero in the fractions.
        var (most, need) = (Rules.MaxLevelOf(Piece), Math.Max(1, Rules.Get(Loaders.ItemEnhanceData).GetItemExpNeed(Piece.Rarity)));
        NameText.Content = Piece.ItemInfo!.Name.ToUpper();
        NameText.Color = ItemHelper.GetRarityColor(Piece.Rarity);
        LevelText.Content = $"{Keys.LV.Localize()} {Next(Piece.Level.ToString(), then.ToString())}<color={Ink.Faint}>/{most}</color>";
        // At the highest level the new bar is full, whatever experience is left.
        var (held, won) = ((float)Piece.Exp / need, then >= most ? 1 : (float)exp / need);
        Held.AnchorMax = Held.AnchorMax with { X = Piece.Level >= most ? 1 : held };
        // A level-up may leave less experience than the piece has now, such as 20% after 70%. The
        // larger fraction is used then, so that the bar remains visible next to the current one.
        Won.AnchorMax = Won.AnchorMax with { X = _fire.Count == 0 ? 0 : then > Piece.Level ? Math.Max(won, held) : won };
        // Below the limit, the gain is rounded down to whole percents of one level: 50 of 300
        // gives 16, shown as 0.16. At the limit, the number of levels gained is used instead.
        WonText.Content = _fire.Count == 0 ? "" : "+" + OptHelper.Percent(then >= most ? most - Piece.Level : Gain * 100 / need / 100f);
        // Without a level-up, the previous level is compared, so that the value is precise enough to show the last gain.
        var isRaised = then > Piece.Level;
        // With 3 as the unchanged level, 2 and 3 are compared. At level 0 there is no previous
        // one, so it is compared with itself.
        var (now, after) = (MainAt(isRaised ? Piece.Level : Math.Max(0, then - 1)), MainAt(then));
        MainName.Content = OptHelper.GetNameStat((StatType)now.StatId);
        var (value, grown) = OptHelper.GetChangeOfStat((StatType)now.StatId, now.Value, after.Value);
        // The earlier value appears only with a level-up; otherwise it merely served the
        // formatting.
        MainValue.Content = isRaised ? Next(value, grown) : grown;
        for (var i = 0; i < Enhancing.MaxMaterials; i++)
        {
            var cell = _cells.Show(i);
            if (i < _fire.Count) cell.LoadItem(_fire[i]);
            else cell.LoadDefaultSlot();
        }
        // The flames rise with the number of materials.
        Flames.LocalScale = new System.Numerics.Vector3(1, 0.35f + 0.65f * _fire.Count / Enhancing.MaxMaterials, 1);
    }

    public override void Do()
    {
        // Taken before the request, since Finish runs later, when Piece may already have its new
        // level.
        var isHigher = Enhancing.LevelAfter(Piece, Gain, Rules).Level > Piece.Level;
        // The message is created only after the question has been answered. The bag signal is
        // combined with the callback outside WhileHere, so it is posted regardless of what that
        // wrapper decides.
        Parting.AskIfDear(_fire.OfType<PlayerEquipment>(), "use_up_precious",
            () => ForgeRequests.Enhance(Message, WhileHere(() => Finish(isHigher)) + BagSignals.EnhanceEquipment.Post));
    }

    protected override void OnCreated() => _cells = new CellList<ModuleItemAccessory>(CellTemplate, Fire.Transform, cell => cell.SetOnClick(pressed =>
    {
        // An empty slot has nothing to remove, and the click then only refreshes the view.
        if (pressed.DataOfView is { } food) _fire.Remove(food);
        Forge.Refresh();
    }));

    private void Finish(bool isHigher)
    {
        _fire.Clear();
        Forge.Celebrate(isHigher);
        if (!isHigher) return;
        ShowOff(LevelText);
        ShowOff(MainValue);
    }

    private static int GainOf(ICellViewInventoryData food) => Enhancing.Gain(food, Rules);

    /// <summary>
    /// Checks the lock, then the level, then the slots, and reports the first obstacle. The level
    /// is tested without the new material, so the one that reaches or passes the limit is still
    /// taken. Choose and Fill ignore the result.
    /// </summary>
    private bool Add(ICellViewInventoryData thing)
    {
        if (thing is PlayerEquipment { IsLock: true }) return Refuse("cannot_select_lock");
        if (Enhancing.LevelAfter(Piece, Gain, Rules).Level >= Rules.MaxLevelOf(Piece)) return Refuse("max_item_level_reach");
        if (_fire.Count >= Enhancing.MaxMaterials) return Refuse("cant_add_more");
        _fire.Add(ItemHelper.OneOf(thing));
        return true;
    }

    /// <summary>Whether a material may be selected automatically: crystals, and unlocked gear below epic without upgrades or runes.</summary>
    private static bool IsPlain(ICellViewInventoryData food) =>
        food is not PlayerEquipment piece
            || piece is { IsLock: false, Level: <= 1, AwakenStar: 0, Rarity: < RarityType.Epic } && !piece.ListSocket.Exists(Runes.IsRune);

    /// <summary>
    /// Counting entries is enough, as each holds one crystal. The type check keeps gear with the
    /// same id number out.
    /// </summary>
    private int Fed(int crystal) => _fire.Count(food => food is Resource && food.GetId() == crystal);

    /// <summary>
    /// Uses a temporary piece with just the id, main value and level, so other levels can be
    /// calculated without altering Piece.
    /// </summary>
    private ModifierStat MainAt(int level)
    {
        var kind = Piece.ItemInfo!;
        var main = Loaders.MainOpts.Get()!.Find((int)kind.Slot, kind.Rarity)!;
        return HeroBonuses.Main(main, new PlayerEquipment { Id = Piece.Id, MainValue = Piece.MainValue, Level = level }, kind);
    }
}
