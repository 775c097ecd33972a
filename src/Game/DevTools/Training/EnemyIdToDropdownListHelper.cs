namespace Eightfold;

/// <summary>Fills the list on its object with all kinds of enemies, in the order of their numbers.</summary>
public sealed class EnemyIdToDropdownListHelper : SceneComponent
{
    protected override void OnFirstFrame()
    {
        var list = Object.Get<DropDown>()!;
        list.Options = [.. Enum.GetValues<EnemyIdEnum>().Select(enemy => enemy + Home(enemy))];
        list.SetSilently(list.Value);
    }

    /// <summary>Where the first of them are met in the campaign.</summary>
    private static string Home(EnemyIdEnum enemy) => enemy switch
    {
        <= EnemyIdEnum.HellDog => " (map1)",
        <= EnemyIdEnum.Freezer => " (map2)",
        _ => "",
    };
}
