namespace Eightfold;

/// <summary>Makes a button load another scene.</summary>
public sealed class SceneLink : SceneComponent
{
    private Button _button = null!;

    public string Scene { get; set; } = "";

    /// <summary>Input action that clicks the button, unless the button is covered or disabled.</summary>
    public string ActionName { get; set; } = "";

    protected override void OnCreated()
    {
        _button = Object.Get<Button>()!;
        _button.Clicked.Add(_ => World.Scenes.Load(Scene));
    }

    protected override void OnEveryFrame()
    {
        if (ActionName != "" && World.Input[ActionName].WentDown && !World.Input.IsTyping && _button.IsPressable) _button.Click();
    }
}
