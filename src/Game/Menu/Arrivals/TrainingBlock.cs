namespace Eightfold;

/// <summary>A new hero trains: whoever has him is led to the campaign, everybody else to him.</summary>
public sealed class TrainingBlock : EventBlock
{
    [FromTemplate] private EventGuest Guest { get; set; } = null!;
    /// <summary>What he learns from.</summary>
    [FromTemplate] private Image Book { get; set; } = null!;

    [FromTemplate] private Text Times { get; set; } = null!;
    [FromTemplate] private Text ForWhom { get; set; } = null!;

    /// <summary>What is seen as long as he isn't with the player.</summary>
    [FromTemplate] private SceneObject Offer { get; set; } = null!;

    [FromTemplate] private ModuleShowRewards Things { get; set; } = null!;
    [FromTemplate] private PackPrice Price { get; set; } = null!;
    [FromTemplate] private Button GoButton { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        if (HeroTraining.Of(PlayerContext.Local) is not { } training) return;
        var (family, player, name) = (LiveEvents.NewHeroOffer.Shop!, PlayerContext.Local, HeroBannerInfo.Of(training.HeroId).GetHeroNameLocalized());
        Guest.Show(training.HeroId);
        Book.Sprite = IconHelper.GetSpriteResource(TypeResources.HeroExp, training.HeroId);
        Times.Content = UtilityGame.Format("hero_training_times".Localize(), training.ExpMultiplier);
        ForWhom.Content = UtilityGame.Format("hero_training_for".Localize(), name);
        var pack = player.Account.Heroes.IsUnlock(training.HeroId) ? null : family.Packs.OnSale(player).FirstOrDefault(pack => pack.HeroId == training.HeroId);
        Offer.ActiveSelf = Price.Object.ActiveSelf = pack is not null;
        GoButton.Object.ActiveSelf = pack is null;
        if (pack is null) return;
        Things.GenerateRewards(family.RewardsOf(pack, player), "×{0}");
        Price.Show(family, pack, player);
    }

    protected override void OnCreated() =>
        GoButton.Clicked.Add(_ => HomeWay.To(MainMenuPanelType.CampaignScreen).Enter!(() => MainMenuCanvas.Open(MainMenuPanelType.CampaignScreen)));
}
