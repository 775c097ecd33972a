/*
 * Shows an error message where a template or component couldn't be created. OnCreated chooses a UI
 * or a world version by the type of the object's transform; both add a sprite and put the text in
 * a child object. Problem must be set before OnCreated runs, since it's read only there.
 */
using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Shown in place of a component or template that doesn't exist, with an error message that can't be overlooked.</summary>
internal sealed class Placeholder : SceneComponent
{
    public string Problem { get; set; } = "";

    protected internal override void OnCreated()
    {
        if (Transform is UiTransform element) ShowInUi(element);
        else ShowInWorld();
    }

    private void ShowInUi(UiTransform element)
    {
        // An element that has an extent on either axis keeps its size.
        if (element.Size == Vector2.Zero) element.Size = new Vector2(320, 120);
        Object.Add<Image>(image => image.Sprite = World.Assets.Atlas.PlaceholderSprite);
        var label = SceneObject.CreateUi("problem", element);
        ((UiTransform)label.Transform).FillParent();
        label.Add<Text>(text =>
        {
            text.Content = RichText.Escape(Problem);
            text.Outline = 4;
        });
    }

    private void ShowInWorld()
    {
        Object.Add<SpriteRenderer>(renderer => renderer.Sprite = World.Assets.Atlas.PlaceholderSprite);
        new SceneObject("problem", Transform).Add<WorldText>(text =>
        {
            text.Content = RichText.Escape(Problem);
            text.Outline = 4;
        });
    }
}
