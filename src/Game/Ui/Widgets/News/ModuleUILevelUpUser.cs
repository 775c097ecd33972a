/*
 * Builds the text for a new account level; ModuleUILevelUpHero also calls Describe, so that its
 * popup can tell of an account level won along with hero levels.
 */
namespace Eightfold;

/// <summary>Announces a new account level, and higher limits for stamina and friends.</summary>
public sealed class ModuleUILevelUpUser : NewsPopup
{
    public void Show(int preLevel, int nextLevel) => Announce(
        TypeSoundSE.LevelUpAccount, IconHelper.GetAccountIconSprite(DataAccountPlayer.Account.Info.Avatar), "level_up",
        DataAccountPlayer.Account.Info.Name, Describe(preLevel, nextLevel));

    internal static string Describe(int preLevel, int nextLevel)
    {
        var rules = PlayerBasicInfo.Config;
        (string Key, int Before, int Now)[] gains =
        [
            ("your_account_level", preLevel, nextLevel),
            ("stamina", rules.GetMaxStamina(preLevel), rules.GetMaxStamina(nextLevel)),
            ("friend_room", rules.GetMaxFriend(preLevel), rules.GetMaxFriend(nextLevel)),
        ];
        // Values that stay the same are dropped: from level 4 to 5 with more stamina but an equal
        // friend limit, only level and stamina are joined.
        return string.Join("     ", gains.Where(gain => gain.Now != gain.Before).Select(gain => FormatChange(gain.Key, gain.Before, gain.Now)));
    }
}
