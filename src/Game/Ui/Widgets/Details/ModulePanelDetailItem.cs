namespace Eightfold;

/// <summary>Says what a thing is, wherever one meets it.</summary>
public sealed class ModulePanelDetailItem : AnimatorUGUIPanel
{
    private const float Light = 0.35f, Rays = 0.2f;

    /// <summary>For a hero who wears no costume.</summary>
    private const int OwnLook = -1;

    /// <summary>Who fights in what, for who wants to try it; null for what can't be tried.</summary>
    private (int Hero, int Costume)? _trial;

    [FromTemplate] private ItemCard Card { get; set; } = null!;

    /// <summary>The rarest things shine.</summary>
    [FromTemplate] private Image Glow { get; set; } = null!;
    [FromTemplate] private Image GlowRays { get; set; } = null!;

    /// <summary>A fight with the hero or in the costume, whether one has them or not.</summary>
    [FromTemplate] private Button TryButton { get; set; } = null!;

    /// <param name="wearer">Whose it is, if not the player's own.</param>
    public void Show(ICellViewInventoryData entry, PlayerHero? wearer = null)
    {
        _trial = entry.GetTypeResource() switch
        {
            TypeResources.Hero => (entry.GetId(), OwnLook),
            TypeResources.Costume => (ItemRecords.Find(TypeResources.Costume, entry.GetId())!.RequiredHeroId, entry.GetId()),
            _ => null,
        };
        TryButton.Object.ActiveSelf = _trial is not null;
        Card.Show(entry, wearer ?? (entry is PlayerEquipment ? DataAccountPlayer.PlayerHeroes?.GetCurrentHero() : null));
        var rarity = ItemHelper.GetRarityByResource(entry.GetTypeResource(), entry.GetId());
        Glow.Object.ActiveSelf = rarity >= RarityType.Legendary;
        (Glow.Color, GlowRays.Color) = (ItemHelper.GetRarityColor(rarity).Fade(Light), ItemHelper.GetRarityColor(rarity).Fade(Rays));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        TryButton.Clicked.Add(_ => CostumeTrial.Begin(_trial!.Value.Hero, _trial.Value.Costume, isCostume: _trial.Value.Costume != OwnLook));
    }
}
