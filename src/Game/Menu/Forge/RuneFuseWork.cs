/*
 * Tracks a single rune id, where 0 means that nothing is chosen, and derives everything it shows
 * from it. Begin and Choose set the id, while the texts, the picture, the sockets and the planned
 * change read it afresh. The next rarity is reached by adding NextRarityOffset to the id, and a
 * rune without a record at that id counts as the best. Do sends the request and prepares the
 * reward popup.
 */
namespace Eightfold;

/// <summary>Forge view that fuses three equal runes into one of the next rarity.</summary>
public sealed class RuneFuseWork : ForgeWork
{
    private int _rune;

    [FromTemplate] private Text NameText { get; set; } = null!;
    [FromTemplate] private Text PowerText { get; set; } = null!;
    [FromTemplate] private ForgeSocket[] Sockets { get; set; } = [];

    public override string Title => "bag_runes".Localize();

    public override string Count => $"{Held}<color={Ink.Faint}>/{Runes.CombineCount}</color>";

    public override string Hint => (_rune == 0 ? "choose_rune_to_fuse" : IsBest ? "fusion_rune_max_quality" : "three_alike").Localize();

    public override string Verb => "fuse".Localize();

    public override AccountChange Deal => Runes.Combine(Account, _rune, Rules);

    public override Sprite? Picture => _rune == 0 ? null : IconHelper.GetSpriteResource(TypeResources.Rune, IsBest ? _rune : _rune + Runes.NextRarityOffset);

    /// <summary>
    /// True sorts first in descending order, so runes that can be fused now lead, ahead of those
    /// that are too few or already the best.
    /// </summary>
    public override IEnumerable<ICellViewInventoryData> Things => HeldRunes
        .OrderByDescending(rune => rune.Value >= Runes.CombineCount && !IsBestOf(rune.Id)).ThenByDescending(rune => rune.Id);

    /// <summary>
    /// Capped at the needed number, so with a need of 3 and 7 runes in the bag this gives 3.
    /// </summary>
    private int Held => Math.Min(Runes.CombineCount, Account.Bag.GetCount(TypeResources.Rune, _rune));

    private bool IsBest => IsBestOf(_rune);

    public override void Begin() => _rune = 0;

    public override bool IsChosen(ICellViewInventoryData thing) => thing.GetId() == _rune;

    /// <summary>Whether the player has enough of this rune. The others are greyed out.</summary>
    public override bool CanChoose(ICellViewInventoryData thing) => thing.GetValue() >= Runes.CombineCount;

    public override void Choose(ICellViewInventoryData thing) => _rune = thing.GetId();

    public override void Show()
    {
        var rune = ItemRecords.Find(TypeResources.Rune, _rune);
        NameText.Content = rune?.Name.ToUpper() ?? "";
        NameText.Color = ItemHelper.GetRarityColor(rune is null || IsBest ? RarityType.Common : rune.Rarity + 1);
        PowerText.Content = "";
        if (rune is not null && GameLoaders.RuneOpts.Get()![_rune]!.GetModifierStats() is [var now, ..])
        {
            // Without an entry at the raised id, the present bonus stands in, and both sides of
            // the comparison are equal.
            var then = GameLoaders.RuneOpts.Get()![_rune + Runes.NextRarityOffset]?.GetModifierStats()[0] ?? now;
            PowerText.Content = $"{OptHelper.GetNameStat((StatType)now.StatId)}  {Next(OptHelper.GetValueBonus(now), OptHelper.GetValueBonus(then))}";
        }
        for (var i = 0; i < Sockets.Length; i++) Sockets[i].Show(i < Held ? _rune : Runes.EmptySocket, isMarked: i < Held);
    }

    private static bool IsBestOf(int rune) => ItemRecords.Find(TypeResources.Rune, rune + Runes.NextRarityOffset) is null;

    public override void Do()
    {
        // Built before the request is sent, so a later choice does not change the rune in the
        // popup.
        var made = new Resource(TypeResources.Rune, _rune + Runes.NextRarityOffset, 1);
        ForgeRequests.CombineRunes(_rune, WhileHere(Forge.Celebrate) + (() => PopupManager_uGUI.Instance.ShowRewardPopup(null, [made])));
    }
}
