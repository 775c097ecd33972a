/*
 * Opens the settings popup in a menu scene, changes its controls and compares them with the local
 * player data. Both tests go through Open, whose Settings record finds a control by the name of
 * its object.
 */
namespace Eightfold.Tests;

public sealed class SettingTests : IDisposable
{
    private readonly MenuScene _scene = new();

    public void Dispose() => _scene.Dispose();

    [Fact]
    public void SilenceIsOffAndMutingKeepsTheVolume()
    {
        var local = DataAccountPlayer.PlayerLocalData;
        var settings = Open();
        var (volume, isHeard) = (settings.Find<Slider>("bgmSlider"), settings.Find<Toggle>("buttonEnableBGM"));

        volume.Value = 0;
        Assert.Equal((false, false), (isHeard.On, local.IsEnableBGM.Value));
        volume.Value = 0.4f;
        Assert.Equal((true, true), (isHeard.On, local.IsEnableBGM.Value));
        // Switching the music off leaves the slider and the stored volume at 0.4, and only the
        // calculated volume drops to 0. Moving the slider to 0 works the other way round and
        // switches the toggle off.
        isHeard.On = false;
        Assert.Equal((0.4f, 0, 0.4f), (volume.Value, local.CalculateCurrentPercentBGMVolume(), local.VolumeBGM.Value));
        Assert.Empty(_scene.Complaints);
    }

    [Fact]
    public void TheyAreKeptAndBeginWithTheGameAgain()
    {
        var settings = Open();
        settings.Find<Toggle>("low").On = true;
        settings.Find<Toggle>("bloodToggle").On = false;
        settings.Panel.TurnOnAccountTab();
        Assert.True(settings.Panel.Object.Child("board/accountContainer")!.IsActive);
        settings.Panel.Close();
        _scene.Step(60);

        // The loaded data is dropped first, so the values below have to come from what was stored.
        DataAccountPlayer.Forget();
        Assert.Equal((2, false), (DataAccountPlayer.PlayerLocalData.LevelGraphic, DataAccountPlayer.PlayerLocalData.IsTurnOnBloodEff));
        Assert.True(Open().Panel.Object.Child("board/systemContainer")!.IsActive);
    }

    private Settings Open() => new((ModuleUISettingMain)_scene.Panels.OpenPopupAndKeepParent(MainMenuPanelType.SettingOnMain)!);

    private sealed record Settings(ModuleUISettingMain Panel)
    {
        public T Find<T>(string name) where T : SceneComponent
        {
            var found = new List<T>();
            Panel.Object.GetAllInChildren(found, includeInactive: true);
            // Single throws if no control or several controls of this type have the name.
            return found.Single(component => component.Object.Name == name);
        }
    }
}
