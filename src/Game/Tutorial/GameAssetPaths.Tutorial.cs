/*
 * Typed paths of the tutorial's tables, read through Get; GameLoaders repeats the same paths, so
 * change both together.
 */
namespace Eightfold;

public static partial class GameAssetPaths
{
    public static readonly AssetPath<BattleLessonData> BattleLessons = new("conf/tutorial/boards");
    public static readonly AssetPath<LessonClipData> LessonClips = new("conf/tutorial/clips");
    public static readonly AssetPath<TutorialData> TutorialData = new("conf/tutorial/" + TutorialConstants.TutorialName);
}
