#!/usr/bin/env dotnet
#:project ../../src/Game/Game.csproj
#:property PublishAot=false
// Takes screenshots of a hero's skills in a fight, at exact frames:
//   dotnet film.cs FOLDER HERO SKILL EVERY [FRAMES]
//   HERO is 0 to 7, SKILL 1 to 4, or 0 for all. EVERY is the number of frames between two screenshots, FRAMES the length.
using System.Globalization;
using Eightfold;
using Eightfold.Engine;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
var content = Path.GetFullPath(Path.Combine(AppContext.GetData("EntryPointFileDirectoryPath") as string ?? ".", ".."));
var (id, wantedSkill, every) = (int.Parse(args[1]), int.Parse(args[2]), int.Parse(args[3]));
var length = args.Length > 4 ? int.Parse(args[4]) : 150;
Directory.CreateDirectory(args[0]);

using var window = new Window("film", 1280, 720);
window.Open();
World.Start(new WorldOptions(content, window.Graphics));
World.Assets.Register(typeof(GameManager).Assembly);
LanguageManager.Instance.SetLanguage(LanguageType.English);
World.Scenes.Load("TrainingScene");
TrainingScene? scene = null;
while ((scene = Find<TrainingScene>()) is null) World.RunFrame();
for (var i = 0; i < id; i++) scene.SwitchHero();
// Gives everything in the scene time to load.
for (var i = 0; i < 240; i++) World.RunFrame(draw: i % 20 == 0);
foreach (var canvas in FindAll<Canvas>()) canvas.Object.ActiveSelf = false;

scene.Hero.Statuses.Request("film", UnitStatus.HitImmune);

foreach (var skill in wantedSkill == 0 ? [1, 2, 3, 4] : new[] { wantedSkill })
{
    foreach (var enemy in FindAll<EnemyController>()) enemy.Stats.ReplaceMaxHealth(1e7f);
    scene.Hero.PlayerActionController.EndCooldowns();
    scene.Hero.SetFacingLeft(false);
    scene.Hero.PlayerActionController.UseSkill(SkillSlot.Skill1 + skill - 1);
    for (var frame = 0; frame <= length; frame++)
    {
        var isScreenshot = frame % every == 0;
        World.RunFrame(draw: isScreenshot);
        if (isScreenshot) World.Painter.SaveScreenshot(Path.Combine(args[0], $"{id}_{skill}_{frame:000}.png"));
    }
    while (scene.Hero.State.IsUsingSkill) World.RunFrame(draw: false);
    for (var i = 0; i < 150; i++) World.RunFrame(draw: false);
}

static List<T> FindAll<T>() where T : class
{
    var found = new List<T>();
    World.Scenes.FindAll(found);
    return found;
}

static T? Find<T>() where T : class => FindAll<T>().FirstOrDefault();
