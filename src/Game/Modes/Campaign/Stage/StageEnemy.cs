using System.Numerics;

namespace Eightfold;

/// <summary>Enemy type in the preview of a stage. Highlighted under the pointer.</summary>
public sealed class StageEnemy : SceneComponent
{
    private static readonly Color EliteColor = Color.Hex("#D6F07A"), BossColor = Color.Hex("#FFB54A"), HighlightColor = new(1, 1, 1, 0.22f);

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private Skeleton Figure { get; set; } = null!;

    /// <summary>Marks elite enemies.</summary>
    [FromTemplate] private SceneObject Aura { get; set; } = null!;
    [FromTemplate] private SceneObject Shadow { get; set; } = null!;

    /// <summary>Contains the enemy's name and number.</summary>
    [FromTemplate] private UiTransform NameAndCount { get; set; } = null!;
    [FromTemplate] private Text EnemyName { get; set; } = null!;
    [FromTemplate] private Text CountText { get; set; } = null!;

    public EnemyGroup Group { get; private set; } = null!;

    /// <summary>Lower edge of the name and number, relative to the enemy's feet.</summary>
    public float LabelBottom => NameAndCount.AnchoredPosition.Y;

    public bool IsPointedAt => Button.State is ControlState.Hovered or ControlState.Pressed;

    /// <param name="scale">Pixels per world unit.</param>
    public void Show(EnemyGroup group, Vector2 position, float width, float scale, bool showsName)
    {
        Group = group;
        var skeleton = World.Assets.Get<SkeletonData>(group.Info.RigName);
        Figure.Data = skeleton;
        Figure.Play(0, "idle", loop: true);
        var height = (skeleton?.Height ?? 1) * scale;
        ((UiTransform)Figure.Transform).Size = new Vector2(height / 2, height);
        // In a crowd, figures cover their neighbours, so the pointer passes through them. Bosses are larger than their
        // element, and behind all others.
        Figure.Object.Get<UiGroup>()!.TakesPointer = group.Info.IsBoss;
        (Rect.AnchoredPosition, Rect.Size) = (position, new Vector2(width, Math.Min(height, 4 * scale)));
        NameAndCount.Size = NameAndCount.Size with { X = width };
        (Aura.ActiveSelf, Shadow.ActiveSelf) = (group.IsElite, !group.Info.CanFly);
        EnemyName.Content = showsName ? group.Info.NameKey.Localize() : "";
        EnemyName.Color = group.Info.IsBoss ? BossColor : group.IsElite ? EliteColor : TextColors.Primary;
        CountText.Content = group.Info.IsBoss ? "boss".Localize() : group.IsElite && group.Count == 1 ? "elite".Localize() : $"×{group.Count}";
    }

    protected override void OnEveryFrame() => Figure.DarkTint = IsPointedAt ? HighlightColor : default;
}

/// <summary>Enemies of the same type in a stage.</summary>
public sealed record EnemyGroup(EnemyInfo Info, bool IsElite, int Count);
