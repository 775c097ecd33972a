/*
 * Answers every popup request with a line in the log, so callers can run without screens. The
 * single Instance holds no state, and calls don't affect one another. Only QueueShowPopup runs
 * code that it was given.
 */
namespace Eightfold;

/// <summary>The popups that the session and the account ask for. The screens take their places.</summary>
internal sealed class Popups
{
    public static Popups Instance { get; } = new();

    public void ShowLogicCode(LogicCode code) => Log.Warning($"LOGIC_CODE: {code}");

    /// <summary>
    /// Only the content is used: neither callback is invoked, so nothing that must happen may
    /// depend on them here.
    /// </summary>
    public void OpenNotification(
        string content, Action? action = null, bool isYesNo = false, Action? actionClose = null, bool keepOnclickBg = false,
        string localizeYes = Keys.YES, string localizeNo = Keys.NO, string layer = "Popup", bool canClose = true) => Log.Warning(content);

    public void OpenToastOnTop(string content, float seconds) => Log.Info(content);

    /// <summary>
    /// Runs the callback at once, before returning, so there is no waiting behind an earlier popup.
    /// </summary>
    public void QueueShowPopup(MainMenuPanelType panelType, Action show) => show();

    public void OpenPopup(MainMenuPanelType panelType) => Log.Info($"popup {panelType}");

    public void OpenUserLevelUp(int before, int level) => Log.Info($"level {before} to {level}");

    public void OpenLevelUpHero(int heroId, int before, int level) => Log.Info($"hero {heroId}, level {before} to {level}");

    public void OpenModuleUnlockFeature(FeatureType feature) => Log.Info($"{feature} opens");

    public void OpenModuleUnlockSkill(int heroId, int skillId) => Log.Info($"hero {heroId} learns {skillId}");

    /// <summary>
    /// Logs one total: 2 pieces of equipment and 3 resources give "reward of 5".
    /// </summary>
    public void ShowRewardPopup(List<PlayerEquipment> equipment, List<Resource> resources) => Log.Info($"reward of {equipment.Count + resources.Count}");

    public void ShowRewardToast(List<PlayerEquipment> equipment, List<Resource> resources) => Log.Info($"reward of {equipment.Count + resources.Count}");
}
