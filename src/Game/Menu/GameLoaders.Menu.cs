/*
 * Adds typed loaders to the shared partial class, each tying a configuration type to the path it
 * loads.
 */
namespace Eightfold;

public static partial class GameLoaders
{
    public static readonly Loader<PassiveSkillIcons> PassiveSkillIcons = new("conf/player/skill/common/passive_marks");
    public static readonly Loader<ReminderData> ReminderData = new("conf/notification/notification");
    public static readonly Loader<EventTabIcons> EventTabIcons = new("conf/event/event_tabs");
}
