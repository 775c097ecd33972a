namespace Eightfold;

/// <summary>Shows how the account grows by a battle.</summary>
public sealed class UIAccountEarnExp : EarnedExperience
{
    /// <summary>To be called before the account has it.</summary>
    public void SetAccountEarnExp(long gained)
    {
        Object.ActiveSelf = gained > 0 && DataAccountPlayer.PlayerBasicInfo is not null;
        if (!Object.ActiveSelf) return;
        var (account, rules) = (DataAccountPlayer.Own.Info, PlayerBasicInfo.Config);
        Play(IconHelper.GetAccountIconSprite(account.Avatar), (account.Level, account.GetCurrentExpPercent()),
            Share(rules.Gain(account.Level, account.GetAccountExp(), gained)), gained);

        (int, float) Share((int Level, long Exp) at) =>
            (at.Level, rules.GetAccountLevelConfig(at.Level)?.ExpNext is > 0 and var next ? (float)at.Exp / next : 1);
    }
}
