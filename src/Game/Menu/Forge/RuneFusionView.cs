/*
 * Holds one rune id, with 0 for no selection, and computes the texts, the icon, the order of the
 * runes and the planned change from it. Show looks up the record and bonus of that rune and
 * compares them with those at the id raised by NextRarityIdOffset. If no record exists there, the
 * rune is at its maximum rarity, which changes the hint, the icon and the name's colour. Execute
 * requests the combination and shows the raised id as the reward.
 */
namespace Eightfold;

/// <summary>Forge view that fuses three equal runes into one of the next rarity.</summary>
public sealed class RuneFusionView : ForgeModeView
{
    private int _runeId;

    [FromTemplate] private Text NameText { get; set; } = null!;
    [FromTemplate] private Text BonusText { get; set; } = null!;
    [FromTemplate] private RuneSocket[] Sockets { get; set; } = [];

    public override string Title => "bag_runes".Localize();

    public override string CountText => $"{OwnedCount}<color={TextColors.Muted}>/{Runes.RunesPerCombination}</color>";

    public override string Hint => (_runeId == 0 ? "choose_rune_to_fuse" : IsMaxRarity ? "fusion_rune_max_quality" : "three_alike").Localize();

    public override string ActionLabel => "fuse".Localize();

    public override AccountChange PlannedChange => Runes.Combine(Account, _runeId, Rules);

    public override Sprite? AnvilSprite =>
        _runeId == 0 ? null : IconHelper.GetIcon(ResourceType.Rune, IsMaxRarity ? _runeId : _runeId + Runes.NextRarityIdOffset);

    /// <summary>
    /// Fusible runes come first, because true sorts before false in descending order. Within both
    /// groups the higher ids lead.
    /// </summary>
    public override IEnumerable<IInventoryEntry> SelectableItems => OwnedRunes
        .OrderByDescending(rune => rune.Value >= Runes.RunesPerCombination && !IsMaxRarityOf(rune.Id)).ThenByDescending(rune => rune.Id);

    private int OwnedCount => Math.Min(Runes.RunesPerCombination, Account.Bag.GetCount(ResourceType.Rune, _runeId));

    private bool IsMaxRarity => IsMaxRarityOf(_runeId);

    public override void ResetSelection() => _runeId = 0;

    public override bool IsSelected(IInventoryEntry item) => item.GetId() == _runeId;

    /// <summary>Whether the player has enough of this rune. The others are greyed out.</summary>
    public override bool CanSelect(IInventoryEntry item) => item.GetAmount() >= Runes.RunesPerCombination;

    public override void Select(IInventoryEntry item) => _runeId = item.GetId();

    public override void Show()
    {
        var rune = ItemRecords.Find(ResourceType.Rune, _runeId);
        NameText.Content = rune?.Name.ToUpper() ?? "";
        // The name takes the colour of the rarity to be gained, except at the maximum, where the
        // rune keeps its own.
        NameText.Color = ItemHelper.GetRarityColor(rune is null ? RarityType.Common : IsMaxRarity ? rune.Rarity : rune.Rarity + 1);
        BonusText.Content = "";
        if (rune is not null && GameAssetPaths.RuneBonuses.Get()![_runeId]!.GetModifierStats() is [var current, ..])
        {
            // Falls back to the current bonus when the table has nothing at the raised id, so the
            // text can still be built.
            var next = GameAssetPaths.RuneBonuses.Get()![_runeId + Runes.NextRarityIdOffset]?.GetModifierStats()[0] ?? current;
            BonusText.Content = $"{StatFormatter.GetStatName((StatType)current.StatId)}  {FormatChange(StatFormatter.FormatBonus(current),
                StatFormatter.FormatBonus(next))}";
        }
        // With 2 runes owned and 3 sockets, sockets 0 and 1 show the rune highlighted and socket 2
        // is shown empty.
        for (var i = 0; i < Sockets.Length; i++) Sockets[i].Show(i < OwnedCount ? _runeId : Runes.EmptySocket, isHighlighted: i < OwnedCount);
    }

    private static bool IsMaxRarityOf(int runeId) => ItemRecords.Find(ResourceType.Rune, runeId + Runes.NextRarityIdOffset) is null;

    public override void Execute()
    {
        var result = new Resource(ResourceType.Rune, _runeId + Runes.NextRarityIdOffset, 1);
        // Only the celebration is wrapped in IfStillOpen. The popup is a second delegate joined
        // after it, outside that wrapper.
        ForgeRequests.CombineRunes(_runeId, IfStillOpen(Forge.Celebrate) + (() => PopupManager.Instance.ShowRewardPopup(null, [result])));
    }
}
