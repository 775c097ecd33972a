/*
 * Pairs each tutorial table type with its path, matching the entries of the same names in
 * GameAssetPaths.
 */
namespace Eightfold;

public static partial class GameLoaders
{
    public static readonly Loader<BattleLessonData> BattleLessons = new("conf/tutorial/boards");
    public static readonly Loader<LessonClipData> LessonClips = new("conf/tutorial/clips");
    public static readonly Loader<TutorialData> TutorialData = new("conf/tutorial/" + TutorialConstants.TutorialName);
}
