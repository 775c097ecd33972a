/*
 * Fills one cell of the enemy preview with an animated figure, its markers, name and number.
 * StageFoes calls Show for each group, then polls IsPointedAt and reads Crowd and the cell's
 * rectangle to fill and place its tooltip. Cells are refilled by later calls, so Show also turns
 * off markers and names that no longer apply.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Enemy type in the preview of a stage. Highlighted under the pointer.</summary>
public sealed class StageFoe : SceneComponent
{
    private static readonly Color Elite = Color.Hex("#D6F07A"), Boss = Color.Hex("#FFB54A"), Lit = new(1, 1, 1, 0.22f);

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private Skeleton Figure { get; set; } = null!;

    /// <summary>Marks elite enemies.</summary>
    [FromTemplate] private SceneObject Aura { get; set; } = null!;
    [FromTemplate] private SceneObject Shadow { get; set; } = null!;

    /// <summary>Contains the enemy's name and number.</summary>
    [FromTemplate] private UiTransform Words { get; set; } = null!;
    [FromTemplate] private Text FoeName { get; set; } = null!;
    [FromTemplate] private Text Number { get; set; } = null!;

    /// <summary>
    /// Null until the first Show, so read it only on a filled cell.
    /// </summary>
    public StageCrowd Crowd { get; private set; } = null!;

    public bool IsPointedAt => Button.State is ControlState.Hovered or ControlState.Pressed;

    /// <param name="scale">Pixels per world unit.</param>
    public void Show(StageCrowd crowd, Vector2 place, float width, float scale, bool isNamed)
    {
        Crowd = crowd;
        var figure = World.Assets.Get<SkeletonData>(crowd.Info.Rig);
        Figure.Data = figure;
        Figure.Set(0, "idle", loop: true);
        // Without skeleton data, the height falls back to one unit. The figure keeps its full
        // height, but the cell stops at four units, 488 pixels at scale 122, which limits how high
        // the tooltip sits.
        var height = (figure?.Height ?? 1) * scale;
        ((UiTransform)Figure.Transform).Size = new Vector2(height / 2, height);
        (Rect.AnchoredPosition, Rect.Size) = (place, new Vector2(width, Math.Min(height, 4 * scale)));
        Words.Size = Words.Size with { X = width };
        (Aura.ActiveSelf, Shadow.ActiveSelf) = (crowd.IsElite, !crowd.Info.Flies);
        FoeName.Content = isNamed ? crowd.Info.NameKey.Localize() : "";
        FoeName.Color = crowd.Info.IsBoss ? Boss : crowd.IsElite ? Elite : Ink.Bright;
        // Bosses never show a count; one elite shows the word, two show ×2.
        Number.Content = crowd.Info.IsBoss ? "boss".Localize() : crowd.IsElite && crowd.Count == 1 ? "elite".Localize() : $"×{crowd.Count}";
    }

    protected override void OnEveryFrame() => Figure.Dark = IsPointedAt ? Lit : default;
}

/// <summary>Enemies of the same type in a stage.</summary>
public sealed record StageCrowd(EnemyInfo Info, bool IsElite, int Count);
