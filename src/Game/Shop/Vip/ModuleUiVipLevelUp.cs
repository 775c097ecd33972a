namespace Eightfold;

/// <summary>Popup after a VIP level-up, with the benefits and rewards of the new level.</summary>
public sealed class ModuleUiVipLevelUp : NewsPopup
{
    /// <summary>Whether this is the VIP level for watching ads, and not the one for purchases.</summary>
    public bool IsByAdverts { get; set; }

    [FromTemplate] private Sprite Crown { get; set; } = null!;

    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;

    /// <summary>Opens the VIP screen from the home screen.</summary>
    public void Go()
    {
        if (!CanClose) return;
        MainMenuCanvas.Instance!.GoHome();
        HubReturn.Follow(IsByAdverts ? TypeEventScene.OpenVipIAA : TypeEventScene.OpenVipIAP);
    }

    protected override void OnShow()
    {
        base.OnShow();
        var (player, ladder) = (DataAccountPlayer.Own.Info, (IsByAdverts ? Loaders.VipIaaData : Loaders.VipData).Get()!);
        var level = IsByAdverts ? player.VipIaaLevel : player.VipLevel;
        var bonus = ladder.GetVipConfigData(level);
        Tell(TypeSoundSE.LevelUpAccount, Crown, "level_up", UtilityGame.Format("vip_level".Localize(), level),
            UtilityGame.Format("vip_level_brings".Localize(), Percent(bonus?.BonusGold), Percent(bonus?.BonusExp)));
        Rewards.GenerateRewards(ladder.GetRewards(level)?.FirstTime, "×{0}");
    }

    private static string Percent(float? share) => ((share ?? 0) * 100).ToString("0.#", Text.Culture);
}
