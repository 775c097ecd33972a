namespace Eightfold;

/// <summary>Makes a button lead to another scene.</summary>
public sealed class SceneLink : SceneComponent
{
    private Button _button = null!;

    public string Scene { get; set; } = "";

    /// <summary>An action that does the same as a click, as long as a pointer could reach the button.</summary>
    public string Action { get; set; } = "";

    protected override void OnCreated()
    {
        _button = Object.Get<Button>()!;
        _button.Clicked.Add(_ => World.Scenes.Load(Scene));
    }

    protected override void OnEveryFrame()
    {
        if (Action != "" && World.Input[Action].WentDown && !World.Input.IsTyping && _button.IsPressable) _button.Click();
    }
}
