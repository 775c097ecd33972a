namespace Eightfold;

/// <summary>Fills the drop-down list on this object with all enemy types, in the order of their ids.</summary>
public sealed class EnemyIdToDropdownListHelper : SceneComponent
{
    protected override void OnFirstFrame()
    {
        var list = Object.Get<DropDown>()!;
        list.Options = [.. Enum.GetValues<EnemyIdEnum>().Select(enemy => enemy + GetMapLabel(enemy))];
        list.SetSilently(list.Value);
    }

    /// <summary>Campaign map of the first enemies.</summary>
    private static string GetMapLabel(EnemyIdEnum enemy) => enemy switch
    {
        <= EnemyIdEnum.HellDog => " (map1)",
        <= EnemyIdEnum.Freezer => " (map2)",
        _ => "",
    };
}
