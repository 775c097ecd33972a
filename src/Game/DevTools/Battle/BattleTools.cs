namespace Eightfold;

/// <summary>
/// What developers lay over a battle or the training scene: each of its objects is a tool, and works as long as it is switched on.
/// </summary>
public sealed class BattleTools : SceneComponent
{
    /// <summary>Those of the running scene, made when the first is wanted.</summary>
    public static BattleTools Instance =>
        World.Scenes.Find<BattleTools>().OrNull() ?? World.Assets.Template("ui/developer/battle_tools")!.Create().Get<BattleTools>()!;

    /// <summary>The one who is played.</summary>
    [AliveOrNull]
    public static PlayerController? Hero =>
    ManagerModeBase.Instance?.UserInGame.CurrentController.OrNull() ?? World.Scenes.Find<TrainingScene>().OrNull()?.Hero;

    /// <summary>All of his side.</summary>
    public static IReadOnlyList<PlayerController> Heroes => ManagerModeBase.Instance?.UserInGame.Controllers ?? (Hero is { } alone ? [alone] : []);

    public SceneObject this[string tool] => Object.Child(tool)!;
}
