namespace Eightfold;

/// <summary>Experience bonus of a new hero. Players who have him are sent to the campaign, others are offered the pack that contains him.</summary>
public sealed class TrainingBlock : EventBlock
{
    [FromTemplate] private CostumedHero HeroFigure { get; set; } = null!;

    /// <summary>Icon of the hero's experience item.</summary>
    [FromTemplate] private Image ExpItemIcon { get; set; } = null!;

    [FromTemplate] private Text ExpMultiplier { get; set; } = null!;
    [FromTemplate] private Text HeroLabel { get; set; } = null!;

    /// <summary>Rewards of the hero's pack. Shown while the pack is on sale and the player doesn't have the hero.</summary>
    [FromTemplate] private SceneObject PackContent { get; set; } = null!;

    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;
    [FromTemplate] private PackBuyButton Price { get; set; } = null!;
    [FromTemplate] private Button GoButton { get; set; } = null!;

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        if (NewHeroBonus.GetActive(PlayerContext.Local) is not { } training) return;
        var (family, player, name) = (LiveEvents.NewHeroOffer.Shop!, PlayerContext.Local, HeroProfile.Of(training.HeroId).GetLocalizedName());
        HeroFigure.Show(training.HeroId);
        ExpItemIcon.Sprite = IconHelper.GetIcon(ResourceType.HeroExp, training.HeroId);
        ExpMultiplier.Content = UtilityGame.Format("hero_training_times".Localize(), training.ExpMultiplier);
        HeroLabel.Content = UtilityGame.Format("hero_training_for".Localize(), name);
        var pack = player.Account.Heroes.IsUnlocked(training.HeroId) ? null
            : family.Packs.OnSale(player).FirstOrDefault(pack => pack.HeroId == training.HeroId);
        PackContent.ActiveSelf = Price.Object.ActiveSelf = pack is not null;
        GoButton.Object.ActiveSelf = pack is null;
        if (pack is null) return;
        Rewards.ShowRewards(family.RewardsOf(pack, player), "×{0}");
        Price.Show(family, pack, player);
    }

    protected override void OnCreated() =>
        GoButton.Clicked.Add(_ =>
            FeatureButtonRules.For(PanelType.CampaignScreen).OnPressed!(() => MainMenuCanvas.Open(PanelType.CampaignScreen)));
}
