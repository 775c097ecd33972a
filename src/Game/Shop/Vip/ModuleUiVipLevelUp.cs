namespace Eightfold;

/// <summary>Popup after a VIP level-up, with the benefits and rewards of the new level.</summary>
public sealed class ModuleUiVipLevelUp : NewsPopup
{
    /// <summary>Whether this is the VIP level for watching ads, and not the one for purchases.</summary>
    public bool IsByAds { get; set; }

    [FromTemplate] private Sprite Crown { get; set; } = null!;

    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;

    /// <summary>Opens the VIP screen from the home screen.</summary>
    public void Go()
    {
        if (!CanClose) return;
        MainMenuCanvas.Instance!.GoHome();
        HubNavigation.Navigate(IsByAds ? HubRequest.OpenVipIAA : HubRequest.OpenVipIAP);
    }

    protected override void OnShow()
    {
        base.OnShow();
        var (player, vipData) = (DataAccountPlayer.Account.Info, (IsByAds ? AssetPaths.VipIaaData : AssetPaths.VipData).Get()!);
        var level = IsByAds ? player.VipIaaLevel : player.VipLevel;
        var bonus = vipData.GetLevelConfig(level);
        Announce(SoundType.LevelUpAccount, Crown, "level_up", UtilityGame.Format("vip_level".Localize(), level),
            UtilityGame.Format("vip_level_brings".Localize(), FormatPercent(bonus?.BonusGold), FormatPercent(bonus?.BonusExp)));
        Rewards.ShowRewards(vipData.GetRewards(level)?.OneTime, "×{0}");
    }

    private static string FormatPercent(float? fraction) => ((fraction ?? 0) * 100).ToString("0.#", Text.Culture);
}
