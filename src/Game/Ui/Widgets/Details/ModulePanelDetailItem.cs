namespace Eightfold;

/// <summary>Says what a thing is, wherever one meets it.</summary>
public sealed class ModulePanelDetailItem : AnimatorUGUIPanel
{
    private const float Light = 0.35f, Rays = 0.2f;

    private ItemRecord? _costume;

    [FromTemplate] private ItemCard Card { get; set; } = null!;

    /// <summary>The rarest things shine.</summary>
    [FromTemplate] private Image Glow { get; set; } = null!;
    [FromTemplate] private Image GlowRays { get; set; } = null!;

    /// <summary>A fight in a costume, whether one has it or not.</summary>
    [FromTemplate] private Button TryButton { get; set; } = null!;

    /// <param name="wearer">Whose it is, if not the player's own.</param>
    public void Show(ICellViewInventoryData entry, PlayerHero? wearer = null)
    {
        _costume = entry.GetTypeResource() == TypeResources.Costume ? ItemRecords.Find(TypeResources.Costume, entry.GetId()) : null;
        TryButton.Object.ActiveSelf = _costume is not null;
        Card.Show(entry, wearer ?? (entry is PlayerEquipment ? DataAccountPlayer.PlayerHeroes?.GetCurrentHero() : null));
        var rarity = ItemHelper.GetRarityByResource(entry.GetTypeResource(), entry.GetId());
        Glow.Object.ActiveSelf = rarity >= RarityType.Legendary;
        (Glow.Color, GlowRays.Color) = (ItemHelper.GetRarityColor(rarity).Fade(Light), ItemHelper.GetRarityColor(rarity).Fade(Rays));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        TryButton.Clicked.Add(_ => CostumeTrial.Begin(_costume!.HeroLimit, _costume.Id, isCostume: true));
    }
}
