/*
 * Fills the training panel for the hero in training, then picks one of two endings: the pack with
 * its price, or a button to the campaign. Everything is decided anew on each Show, so a hero
 * gained meanwhile changes the ending next time.
 */
namespace Eightfold;

/// <summary>Experience bonus of a new hero. Players who have him are sent to the campaign, others are offered the pack that contains him.</summary>
public sealed class TrainingBlock : EventBlock
{
    [FromTemplate] private EventGuest Guest { get; set; } = null!;
    /// <summary>Icon of the hero's experience item.</summary>
    [FromTemplate] private Image Book { get; set; } = null!;

    [FromTemplate] private Text Times { get; set; } = null!;
    [FromTemplate] private Text ForWhom { get; set; } = null!;

    /// <summary>Shown until the player has the hero.</summary>
    [FromTemplate] private SceneObject Offer { get; set; } = null!;

    [FromTemplate] private ModuleShowRewards Things { get; set; } = null!;
    [FromTemplate] private PackPrice Price { get; set; } = null!;
    [FromTemplate] private Button GoButton { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        // Without a running training the panel keeps whatever it showed before.
        if (HeroTraining.Of(PlayerContext.Local) is not { } training) return;
        // The packs come from the new hero offer, not from the event that this block is shown for.
        var (family, player, name) = (LiveEvents.NewHeroOffer.Shop!, PlayerContext.Local, HeroBannerInfo.Of(training.HeroId).GetHeroNameLocalized());
        Guest.Show(training.HeroId);
        Book.Sprite = IconHelper.GetSpriteResource(TypeResources.HeroExp, training.HeroId);
        Times.Content = UtilityGame.Format("hero_training_times".Localize(), training.ExpMultiplier);
        ForWhom.Content = UtilityGame.Format("hero_training_for".Localize(), name);
        // Null in two cases: the player owns the hero, or no pack on sale contains him. Both lead
        // to the campaign button.
        var pack = player.Account.Heroes.IsUnlock(training.HeroId) ? null : family.Packs.OnSale(player).FirstOrDefault(pack => pack.HeroId == training.HeroId);
        Offer.ActiveSelf = Price.Object.ActiveSelf = pack is not null;
        GoButton.Object.ActiveSelf = pack is null;
        // Rewards and price need a pack, so they are filled only after this check.
        if (pack is null) return;
        Things.GenerateRewards(family.RewardsOf(pack, player), "×{0}");
        Price.Show(family, pack, player);
    }

    protected override void OnCreated() =>
        GoButton.Clicked.Add(_ => HomeWay.To(MainMenuPanelType.CampaignScreen).Enter!(() => MainMenuCanvas.Open(MainMenuPanelType.CampaignScreen)));
}
