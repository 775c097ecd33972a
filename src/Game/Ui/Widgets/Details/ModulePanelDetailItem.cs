namespace Eightfold;

/// <summary>Popup with the details of an item.</summary>
public sealed class ModulePanelDetailItem : AnimatedPanel
{
    private const float GlowAlpha = 0.35f, RaysAlpha = 0.2f;

    /// <summary>Costume id for a hero without a costume.</summary>
    private const int NoCostume = -1;

    /// <summary>Hero and costume id for a battle to try out the item; null for items that can't be tried out.</summary>
    private (int Hero, int Costume)? _tryout;

    [FromTemplate] private ItemCard Card { get; set; } = null!;

    /// <summary>Light behind items that are at least legendary.</summary>
    [FromTemplate] private Image Glow { get; set; } = null!;
    [FromTemplate] private Image GlowRays { get; set; } = null!;

    /// <summary>Starts a battle to try out the hero or costume, whether the player owns it or not.</summary>
    [FromTemplate] private Button TryButton { get; set; } = null!;

    /// <param name="wearer">Hero of another player who wears the item; null if the item doesn't belong to another player.</param>
    public void Show(IInventoryEntry entry, PlayerHero? wearer = null)
    {
        _tryout = entry.GetResourceType() switch
        {
            ResourceType.Hero => (entry.GetId(), NoCostume),
            ResourceType.Costume => (ItemRecords.Find(ResourceType.Costume, entry.GetId())!.RequiredHeroId, entry.GetId()),
            _ => null,
        };
        TryButton.Object.ActiveSelf = _tryout is not null;
        Card.Show(entry, wearer ?? (entry is EquipmentPiece ? DataAccountPlayer.PlayerHeroes?.GetSelectedHero() : null));
        var rarity = ItemHelper.GetRarity(entry.GetResourceType(), entry.GetId());
        Glow.Object.ActiveSelf = rarity >= RarityType.Legendary;
        (Glow.Color, GlowRays.Color) = (ItemHelper.GetRarityColor(rarity).Fade(GlowAlpha), ItemHelper.GetRarityColor(rarity).Fade(RaysAlpha));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        TryButton.Clicked.Add(_ =>
            TryoutBattle.Start(_tryout!.Value.Hero, _tryout.Value.Costume, isCostume: _tryout.Value.Costume != NoCostume));
    }
}
