namespace Eightfold;

/// <summary>Fills the drop-down list on this object with all enemy types, in the order of their ids.</summary>
public sealed class EnemyDropDown : SceneComponent
{
    protected override void OnFirstFrame()
    {
        var list = Object.Get<DropDown>()!;
        list.Options = [.. Enum.GetValues<EnemyIdEnum>().Select(enemy => enemy + GetMapLabel(enemy))];
        list.SetSilently(list.SelectedIndex);
    }

    /// <summary>Returns a label with the campaign map for the enemies of the first two maps; empty for all others.</summary>
    private static string GetMapLabel(EnemyIdEnum enemy) => enemy switch
    {
        <= EnemyIdEnum.HellDog => " (map1)",
        <= EnemyIdEnum.Freezer => " (map2)",
        _ => "",
    };
}
