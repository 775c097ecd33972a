/*
 * Adds typed asset paths to the shared partial class, each tying a configuration type to the path
 * it is read from.
 */
namespace Eightfold;

public static partial class GameAssetPaths
{
    public static readonly AssetPath<PassiveSkillIcons> PassiveSkillIcons = new("conf/player/skill/common/passive_marks");
    public static readonly AssetPath<ReminderData> ReminderData = new("conf/notification/notification");
    public static readonly AssetPath<EventTabIcons> EventTabIcons = new("conf/event/event_tabs");
}
