namespace Eightfold;

/// <summary>The account has a higher level, and maybe room for more stamina.</summary>
public sealed class ModuleUILevelUpUser : NewsPopup
{
    public void Show(int preLevel, int nextLevel)
    {
        var rules = PlayerBasicInfo.Config;
        var (before, now) = (rules.GetMaxStamina(preLevel), rules.GetMaxStamina(nextLevel));
        Tell(
            TypeSoundSE.LevelUpAccount, IconHelper.GetAccountIconSprite(DataAccountPlayer.PlayerBasicInfo?.Avatar ?? 0), "level_up",
            Change(Keys.LEVEL, preLevel, nextLevel), now == before ? "" : Change("stamina", before, now));
    }
}
