/*
 * Checks how settings and the device id survive damaged, locked or unwritable files, and how HTTP
 * results reach the game. The storage tests write a file, spoil or block it, and then create a new
 * KeyValueStore or Device on the same folder, which stands for a restart. The HTTP test runs
 * against a local listener from StartServer, which HandleRequests answers in the background, while
 * World.Step delivers the results.
 */
using System.Net;
using System.Text;

namespace Eightfold.Engine.Tests;

public sealed class DeviceTests
{
    /// <summary>
    /// The array is valid JSON but not an object, so text that can be parsed may still count as
    /// damaged.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("{ \"volume\": 0.5")]
    [InlineData("[1, 2]")]
    [InlineData("\0\0\0\0\0\0")]
    public void DamagedSettingsAreReplacedByThePreviousOnes(string damagedText)
    {
        using var world = new TestWorld();
        var file = Path.Combine(World.Device.Folders.Settings, "some.json");
        var store = new KeyValueStore(file);
        // This text looks like a timestamp and must come back character for character, not
        // reformatted as a date.
        store.Set("name", "2026-01-01T00:00:00");
        store.Save();
        // The second save adds the volume, so the previous version that is kept holds the name
        // alone. That is why the damaged store later returns the default 1 and not 0.25.
        store.Set("volume", 0.25f);
        store.Save();
        File.WriteAllText(file, damagedText);

        var restarted = new KeyValueStore(file);
        Assert.Contains(world.LoggedProblems, problem => problem.Contains(file));
        Assert.Equal(damagedText, File.ReadAllText(file + ".broken"));
        Assert.Equal("2026-01-01T00:00:00", restarted.GetText("name"));
        Assert.Equal(1, restarted.GetFloat("volume", 1));
    }

    /// <summary>
    /// A getter returns the caller's default rather than converting: the text "7" is no number, and
    /// 0.5 is not cut to an int.
    /// </summary>
    [Fact]
    public void ValuesOfTheWrongTypeCountAsMissing()
    {
        using var world = new TestWorld();
        var file = Path.Combine(World.Device.Folders.Settings, "some.json");
        // The test writes the file itself, without a Save before it, so it makes sure that the
        // folder exists.
        Directory.CreateDirectory(World.Device.Folders.Settings);
        File.WriteAllText(file, """
            { "big": 99999999999999999999, "huge": 1e400, "text": "7", "object": {"a": 1}, "null": null, "half": 0.5, "NaN": NaN }
            """);
        var store = new KeyValueStore(file);
        foreach (var key in new[] { "big", "huge", "text", "object", "null", "half", "NaN" })
            Assert.Equal(3, store.GetInt(key, 3));
        // "big" is left out here because it exceeds the integer types but fits a float. "huge"
        // exceeds even a double and counts as missing.
        foreach (var key in new[] { "huge", "text", "object", "null", "NaN" })
            Assert.Equal(3, store.GetFloat(key, 3));
        Assert.Equal("none", store.GetText("half", "none"));
    }

    [Fact]
    public void LockedSettingsAreNotOverwritten()
    {
        using var world = new TestWorld();
        var file = Path.Combine(World.Device.Folders.Settings, "some.json");
        // After two saves the file holds 2 and the previous version 1, so a fallback to the older
        // one would show up in the last assertion.
        foreach (var volume in (int[])[1, 2])
        {
            var store = new KeyValueStore(file);
            store.Set("volume", volume);
            store.Save();
        }
        // With FileShare.None a second open fails. The store must take that as a file it can't
        // read now, not as a damaged one, and suspend saving so that the contents survive.
        using (File.Open(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            Assert.True(new KeyValueStore(file).IsSavingSuspended);
        Assert.Equal(2, new KeyValueStore(file).GetInt("volume"));
    }

    /// <summary>Simulates a full disk at the first start: a folder with the name of the temporary file makes writing fail.</summary>
    [Fact]
    public void NewDeviceIdIsSavedOnceWritingIsPossible()
    {
        using var world = new TestWorld();
        var folders = World.Device.Folders;
        var obstacle = Directory.CreateDirectory(Path.Combine(folders.Settings, "device.key.new"));
        var device = new Device(folders);
        // The key can't be written yet, so the id exists in memory only. Saving the settings later
        // must also write the pending key, or the next Device would get another id.
        var id = device.Id;
        obstacle.Delete();
        device.Settings.Save();
        Assert.Equal(id, new Device(folders).Id);
    }

    /// <summary>
    /// Goes through the stages of damage in turn: main file spoilt, copy spoilt too, intact file
    /// restored, and finally a fresh start on request. The order matters, as each stage works on
    /// the files that the one before left behind.
    /// </summary>
    [Theory]
    [InlineData("settings.json")]
    [InlineData("device.key")]
    public void DeviceIdSurvivesDamageUnlessThePlayerStartsOver(string fileName)
    {
        using var world = new TestWorld();
        var folders = World.Device.Folders;
        var id = World.Device.Id;
        Assert.Equal(id, new Device(folders).Id);
        Assert.DoesNotContain(id, File.ReadAllText(Path.Combine(folders.Settings, "settings.json")));

        var file = Path.Combine(folders.Settings, fileName);
        var intactBytes = File.ReadAllBytes(file);
        // With only the main file spoilt, the ".copy" beside it still yields the old id.
        File.WriteAllText(file, "spoilt");
        Assert.Equal(id, new Device(folders).Id);

        File.WriteAllText(file, "spoilt");
        File.WriteAllText(file + ".copy", "spoilt");
        // Without a usable copy, a Device works with a substitute id but must leave the damaged
        // file in place, even when saving. If the first attempt replaced it, the second would
        // report no damaged file.
        for (var attempt = 0; attempt < 2; attempt++)
        {
            var newDevice = new Device(folders);
            Assert.NotEqual(id, newDevice.Id);
            newDevice.Settings.Set("volume", attempt);
            newDevice.Settings.Save();
            Assert.Equal(file, Assert.Single(newDevice.DamagedFiles).Path);
        }
        // The player has restored an intact file.
        File.WriteAllBytes(file, intactBytes);
        Assert.Equal(id, new Device(folders).Id);

        File.WriteAllText(file, "spoilt");
        var restarted = new Device(folders);
        // StartOver gives up the old id: the new one now lasts across restarts, and the spoilt
        // contents remain in a ".broken" file.
        restarted.DamagedFiles[0].StartOver!();
        Assert.Equal(restarted.Id, new Device(folders).Id);
        Assert.Contains(Directory.GetFiles(folders.Settings, fileName + ".broken*"), damagedCopy => File.ReadAllText(damagedCopy) == "spoilt");
    }

    /// <summary>The files can belong to another user, for example if the game was once started as an administrator.</summary>
    [Theory]
    [InlineData("settings.json")]
    [InlineData("device.key")]
    public void InaccessibleFileIsKept(string fileName)
    {
        using var world = new TestWorld();
        var folders = World.Device.Folders;
        var (id, file) = (World.Device.Id, Path.Combine(folders.Settings, fileName));
        File.Move(file, file + ".aside");
        // Opening a folder as a file fails in the same way as missing rights, even if the tests run as root.
        Directory.CreateDirectory(file);
        var device = new Device(folders);
        device.Settings.Save();
        // StartOver is null because the file may be intact and merely out of reach, so the player
        // isn't offered to discard it.
        Assert.Equal((file, null), (Assert.Single(device.DamagedFiles).Path, device.DamagedFiles[0].StartOver));
        Assert.NotNull(device.DamagedFiles[0].AccessError);

        // Directory.Delete without the recursive flag fails on a folder with contents, so this
        // also shows that nothing was put inside.
        Directory.Delete(file);
        File.Move(file + ".aside", file);
        Assert.Equal(id, new Device(folders).Id);
    }

    [Fact]
    public void HttpResponsesArriveOnceAndNotAfterCancellation()
    {
        using var world = new TestWorld();
        using var server = StartServer();
        var address = server.Prefixes.Single();
        _ = HandleRequests(server);

        var responses = new List<HttpResult>();
        World.Device.Http.Send(address + "good", responses.Add);
        World.Device.Http.Send(address + "echo", responses.Add, new StringContent("spoken"));
        World.Device.Http.Send(address + "bad", responses.Add);
        World.Device.Http.Send("http://127.0.0.1:1/", responses.Add);
        World.Device.Http.Send("no address", responses.Add);
        World.Device.Http.Send(address + "good", _ => Assert.Fail("dropped")).Dispose();
        // Even a request that fails straight away, such as the malformed address, doesn't call
        // back from within Send. Callbacks wait for a world step.
        Assert.Empty(responses);

        Assert.True(SpinWait.SpinUntil(() =>
        {
            world.Step();
            return responses.Count == 5;
        }, TimeSpan.FromMinutes(1)));
        // A few more steps give a duplicate or the cancelled response the chance to show up.
        world.Step(5);
        // Responses can arrive in any order, so both lists are sorted. Requests that never got an
        // HTTP answer have status 0.
        Assert.Equal(["hello", "spoken"], responses.Where(response => response.IsSuccess).Select(response => response.Text).Order());
        Assert.Equal([0, 0, 404], responses.Where(response => !response.IsSuccess).Select(response => response.Status).Order());
    }

    /// <summary>
    /// Tries the ports from 19000 up to 19100. At the last one the exception filter no longer
    /// matches, so the failure reaches the test instead of looping on.
    /// </summary>
    private static HttpListener StartServer()
    {
        for (var port = 19000; ; port++)
        {
            // A listener that failed to start can't be reused.
            var server = new HttpListener { Prefixes = { $"http://127.0.0.1:{port}/" } };
            try
            {
                server.Start();
                return server;
            }
            catch (HttpListenerException) when (port < 19100) { }
        }
    }

    /// <summary>
    /// Answers one request at a time. The caller discards the task, so the exception from
    /// GetContextAsync when the listener closes doesn't fail the test.
    /// </summary>
    private static async Task HandleRequests(HttpListener server)
    {
        while (server.IsListening)
        {
            var context = await server.GetContextAsync();
            var path = context.Request.Url!.AbsolutePath;
            if (path == "/bad") context.Response.StatusCode = 404;
            else if (path == "/echo") await context.Request.InputStream.CopyToAsync(context.Response.OutputStream);
            else context.Response.OutputStream.Write(Encoding.UTF8.GetBytes("hello"));
            context.Response.Close();
        }
    }
}
