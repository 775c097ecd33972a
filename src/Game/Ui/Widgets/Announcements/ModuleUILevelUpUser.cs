/*
 * Passes the account's avatar, name and a summary of gains to the shared announcement. The summary
 * is built separately because the hero level-up popup shows it too.
 */
namespace Eightfold;

/// <summary>Announces a new account level, and higher limits for stamina and friends.</summary>
public sealed class ModuleUILevelUpUser : NewsPopup
{
    public void Show(int oldLevel, int newLevel) => Announce(
        SoundType.LevelUpAccount, IconHelper.GetAvatar(DataAccountPlayer.Account.Info.AvatarId), "level_up",
        DataAccountPlayer.Account.Info.Name, Describe(oldLevel, newLevel));

    internal static string Describe(int oldLevel, int newLevel)
    {
        var rules = PlayerBasicInfo.Config;
        (string Key, int Before, int Now)[] gains =
        [
            ("your_account_level", oldLevel, newLevel),
            ("stamina", rules.GetMaxStamina(oldLevel), rules.GetMaxStamina(newLevel)),
            ("friend_room", rules.GetMaxFriends(oldLevel), rules.GetMaxFriends(newLevel)),
        ];
        // Unchanged values are dropped: if only the stamina limit grows with the level, the friend
        // limit isn't mentioned.
        return string.Join("     ", gains.Where(gain => gain.Now != gain.Before).Select(gain => FormatChange(gain.Key, gain.Before, gain.Now)));
    }
}
