/*
 * Drives the settings popup, the pause menu and some text popups in a menu scene by controls and
 * key presses, and compares the result with the local player data and the input bindings. Tests of
 * persistence change something, call DataAccountPlayer.Reset and read PlayerLocalData.Instance
 * again, so that the values are loaded from the device settings. The Settings record finds
 * controls by object name, also on tabs that aren't shown.
 */
namespace Eightfold.Tests;

public sealed class SettingsTests : IDisposable
{
    private readonly MenuScene _scene = new();

    public void Dispose() => _scene.Dispose();

    [Fact]
    public void ZeroVolumeDisablesMusicAndMutingKeepsVolume()
    {
        var local = PlayerLocalData.Instance;
        var settings = OpenSettings();
        var (volume, musicToggle) = (settings.Find<Slider>("bgmSlider"), settings.Find<Toggle>("buttonEnableBGM"));

        volume.Value = 0;
        Assert.Equal((false, false), (musicToggle.On, local.IsMusicOn.Value));
        volume.Value = 0.4f;
        Assert.Equal((true, true), (musicToggle.On, local.IsMusicOn.Value));
        // The toggle mutes without touching the volume: slider and stored value stay at 0.4 while
        // GetMusicVolume gives 0. A slider at 0, in contrast, switches the toggle off.
        musicToggle.On = false;
        Assert.Equal((0.4f, 0, 0.4f), (volume.Value, local.GetMusicVolume(), local.MusicVolume.Value));
        Assert.Empty(_scene.LoggedProblems);
    }

    [Fact]
    public void SettingsAreSavedAndReopenOnFirstTab()
    {
        var settings = OpenSettings();
        settings.Find<Toggle>("low").On = true;
        settings.Find<Toggle>("bloodToggle").On = false;
        settings.Panel.OpenAccountTab();
        Assert.True(settings.Panel.Object.Child("board/accountContainer")!.IsActive);
        settings.Panel.Close();
        _scene.Step(60);

        DataAccountPlayer.Reset();
        Assert.Equal((2, false), (PlayerLocalData.Instance.SavedQuality, PlayerLocalData.Instance.ShowsBlood));
        // The account tab was open when the popup closed, so this shows that the tab isn't
        // remembered, unlike the settings.
        Assert.True(OpenSettings().Panel.Object.Child("board/systemContainer")!.IsActive);
    }

    [Fact]
    public void GraphicsQualityStaysSelectedWhenPressedAgain()
    {
        var medium = OpenSettings().Find<Toggle>("medium");
        _scene.Step(40);
        medium.Focus();
        _scene.Press(Key.Down);
        _scene.Press(Key.Enter);
        // The toggle and the quality in use are checked together, since the toggle could go off
        // while the quality stays the same.
        Assert.Equal((true, QualityLevel.Medium), (medium.On, QualityHelper.Current));
    }

    /// <summary>A key has one action at most: if it is already in use, the two actions swap their keys. Escape can't be assigned.</summary>
    [Fact]
    public void AssigningAUsedKeySwapsBindings()
    {
        var settings = OpenSettings();
        settings.Find<Toggle>("keysTab").On = true;
        Assert.Equal(("J", "K"), GetKeys());
        // K belongs to the dash, so the attack takes K and the dash gets J in return.
        AssignKey("attack", Key.K);
        Assert.Equal(("K", "J"), GetKeys());
        AssignKey("dash", Key.Escape);
        Assert.Equal(("K", "J"), GetKeys());
        // Z was a second key for the attack. It can be reassigned.
        AssignKey("dash", Key.Z);
        // The labels show only the first key of each action, so the loss of Z as a second key
        // isn't visible for the attack here.
        Assert.Equal(("K", "Z"), GetKeys());

        DataAccountPlayer.Reset();
        // The reset alone doesn't reach the input actions. BindKeys passes the loaded keys on to
        // World.Input.
        HeroControls.BindKeys();
        Assert.Equal((Key.K, Key.Z), (World.Input[HeroControls.Attack].Keys[0], World.Input[HeroControls.Dash].Keys[0]));
        HeroKeyBindings.Reset();
        Assert.Equal(("J", "K"), GetKeys());

        // Each device has its own bindings. PadEast is reserved and can't be assigned.
        AssignKey("skill1", Key.PadWest);
        AssignKey("skill2", Key.MouseRight);
        AssignKey("jump", Key.PadEast);
        DataAccountPlayer.Reset();
        // The row was opened for its first key, yet PadWest ends up in third place and D1 and Q
        // remain: a key replaces the one of its own device. The jump keeps PadSouth, as PadEast
        // was refused.
        Assert.Equal([Key.D1, Key.Q, Key.PadWest], HeroKeyBindings.GetKeys(BindableAction.Skill1));
        Assert.Equal([Key.J, Key.Z, Key.MouseLeft, Key.PadLeftShoulder], HeroKeyBindings.GetKeys(BindableAction.Attack));
        Assert.Equal([Key.K, Key.X, Key.Shift, Key.PadRightShoulder], HeroKeyBindings.GetKeys(BindableAction.Dash));
        Assert.Equal([Key.Space, Key.PadSouth], HeroKeyBindings.GetKeys(BindableAction.Jump));

        // H also played demonstrations before.
        AssignKey("jump", Key.H);
        // Giving H to the jump takes it away from the demonstration, which keeps its pad key.
        Assert.Equal([Key.PadSelect], World.Input[HeroControls.PlayDemonstration].Keys.ToArray());

        (string, string) GetKeys() =>
            (FindKeyLabel("attack").GetInChildren<Text>(includeInactive: true)!.Content,
                FindKeyLabel("dash").GetInChildren<Text>(includeInactive: true)!.Content);

        SceneObject FindKeyLabel(string name) => settings.Find<KeyBindingRow>(name).Object.Child("keys/first/label")!;

        // Chooses a key the way a player does: open the popup from the first key of the row, wait,
        // press. The popup must survive the first Enter and must be closed after the key, even if
        // that key was refused, as with Escape. IsTyping has to be off again, or later presses
        // would be taken for text.
        void AssignKey(string row, Key key)
        {
            settings.Find<KeyBindingRow>(row).Choose(0);
            _scene.Step(5);
            // This Enter is ignored, as it may belong to a double press that opened the popup.
            _scene.Press(Key.Enter);
            _scene.Step(30);
            Assert.Equal(PanelType.ChooseControlKey, _scene.Panels.CurrentPanel);
            _scene.Press(key);
            _scene.Step(20);
            Assert.Equal((PanelType.HubSettings, false), (_scene.Panels.CurrentPanel, World.Input.IsTyping));
        }
    }

    /// <summary>The arrow keys must lead from the golden button to the key bindings beside it and back, not to the music below.</summary>
    [Fact]
    public void ArrowKeysInPauseMenuReachNeighbours()
    {
        MainMenuCanvas.Open(PanelType.BattleSettings);
        _scene.Step(30);
        var resume = MenuScene.FindActive<Button>(MainMenuCanvas.Instance!.Object).Find(button => button.Name == "resumeButton")!;
        resume.Focus();
        _scene.Press(Key.Up);
        _scene.Press(Key.Right);
        // From the resume button, Up and then Right arrive at the row skill4, where the walk
        // upwards starts.
        Assert.Equal("skill4", GetFocusedRow());
        foreach (var row in (string[])["skill3", "skill2", "skill1", "dash"])
        {
            _scene.Press(Key.Up);
            Assert.Equal(row, GetFocusedRow());
            _scene.Press(Key.Left);
            Assert.Equal(resume, World.Pointers.Focus.Control);
            // Left has just moved the focus to the resume button, so it is put back on the row by
            // hand before the next Up.
            MenuScene.FindActive<KeyBindingRow>(MainMenuCanvas.Instance!.Object).Find(binding => binding.Name == row)!.Object.GetInChildren<Button>()!.Focus();
        }

        static string? GetFocusedRow() => World.Pointers.Focus.Control!.Object.GetInParents<KeyBindingRow>()?.Name;
    }

    [Theory]
    [InlineData("{")]
    [InlineData("{\"9\":\"loud\"}")]
    public void DamagedSettingsFallBackToDefaults(string text)
    {
        // The text has to be stored before the reset, because the next access to Instance reads
        // it. The first text is incomplete JSON, the second is valid JSON with a word as the value
        // of entry 9.
        World.Device.Settings.Set("local_player", text);
        DataAccountPlayer.Reset();
        var local = PlayerLocalData.Instance;
        Assert.Equal((0.8f, true, -1, true), (local.MusicVolume.Value, local.AreSoundEffectsOn.Value, local.SavedQuality, HeroKeyBindings.HasOnlyDefaults));
    }

    [Fact]
    public void MovedButtonsOfEarlierVersionAreKept()
    {
        World.Device.Settings.Set("local_player", """{"22":[{"ButtonType":2,"ButtonPosition":{"X":3.5,"Y":-4.0,"Z":0.0}}]}""");
        DataAccountPlayer.Reset();
        // Saving writes the loaded data back, so the button with its type 2 and position 3.5, -4
        // can only appear in camel case below if the capitalised names were understood.
        PlayerLocalData.Instance.Save();
        Assert.Contains("""{"buttonType":2,"buttonPosition":{"x":3.5,"y":-4.0,"z":0.0}}""", World.Device.Settings.GetText("local_player"));
    }

    /// <summary>Popups that ask for a text accept it without a press on the text field.</summary>
    [Theory]
    [InlineData(PanelType.GiftCodePopup)]
    [InlineData(PanelType.DeleteAccountPopup)]
    [InlineData(PanelType.FeedbackPopup)]
    [InlineData(PanelType.SelectName)]
    public void TextFieldHasFocusWhenPopupOpens(PanelType type)
    {
        var popup = _scene.Panels.OpenOver(type)!;
        // Gives the popup time to open, as the letters go to whatever has the focus when they are
        // typed.
        _scene.Step(40);
        _scene.Input.Type("ABC");
        _scene.Step();
        Assert.Equal("ABC", popup.Object.GetInChildren<InputField>()!.Value);
    }

    private Settings OpenSettings() => new((ModuleUISettingMain)_scene.Panels.OpenOver(PanelType.HubSettings)!);

    private sealed record Settings(ModuleUISettingMain Panel)
    {
        public T Find<T>(string name) where T : SceneComponent
        {
            var found = new List<T>();
            Panel.Object.GetAllInChildren(found, includeInactive: true);
            // Throws unless exactly one control of the type has this name, so a renamed or doubled
            // object fails the test at once.
            return found.Single(component => component.Object.Name == name);
        }
    }
}
