namespace Eightfold;

/// <summary>Shares a screenshot. On a computer, it also saves the image and shows its path.</summary>
public sealed class SharingScreenshot : SceneComponent
{
    public void ShareOnClick() => Start(Share());

    private static IEnumerator<Wait> Share()
    {
        // Otherwise, this screenshot would show the toast with the path of the previous one.
        PopupManager.Instance.CloseToast();
        yield return Wait.Drawn;
        var folder = Directory.CreateDirectory(World.Device.Folders.Cache).FullName;
        var sharedFile = Path.Combine(folder, "shared img.png");
        World.Painter.SaveScreenshot(sharedFile);
        World.Device.Services.Share.Share("share_subject".Localize(), "", sharedFile);
        if (GameApp.GetDeviceOs() != DeviceOS.WINDOWS) yield break;
        // The shared file is overwritten each time, but the saved one gets a name of its own.
        var album = Directory.CreateDirectory(Path.Combine(World.Device.Folders.Settings, "pictures")).FullName;
        var savedFile = Path.Combine(album, $"{DateTime.Now:yyyy-MM-dd HH-mm-ss}.png");
        File.Copy(sharedFile, savedFile, overwrite: true);
        Toasts.Show(UtilityGame.Format("picture_saved".Localize(), savedFile), isLong: true);
    }
}
