namespace Eightfold;

/// <summary>Shows the account experience earned in a battle.</summary>
public sealed class AccountExperienceBar : ExperienceBar
{
    /// <summary>Call this before the reward is added to the account.</summary>
    public void Show(long gained)
    {
        Object.ActiveSelf = gained > 0 && DataAccountPlayer.PlayerBasicInfo is not null;
        if (!Object.ActiveSelf) return;
        var (account, rules) = (DataAccountPlayer.Account.Info, PlayerBasicInfo.Config);
        var (level, exp) = rules.AddExp(account.Level, account.GetAccountExp(), gained);
        Play(IconHelper.GetAvatar(account.AvatarId), (account.Level, account.GetLevelProgress()), (level, rules.GetProgress(level, exp)), gained);
    }
}
