#!/usr/bin/env dotnet
#:project ../../../src/Game/Game.csproj
#:property PublishAot=false
// Measures the damage that each hero deals in a minute to one enemy, to ten and to a boss, at the same level and without gear:
//   dotnet measure.cs [HERO...]
// Prints the results in thousands. If all heroes are measured, they are also written to worth.tsv. The damage values of the skills are in skill/skills.cs.
using System.Globalization;
using System.Numerics;
using Eightfold;
using Eightfold.Engine;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
const int Level = 40, SkillLevel = 20, Seconds = 60;
string[] heroes = ["Vuru", "Rezidu", "Videvu", "Ruziro", "Zezozir", "Raredu", "Rudevav", "DeraZududed"];
var folder = AppContext.GetData("EntryPointFileDirectoryPath") as string ?? ".";
var content = Path.GetFullPath(Path.Combine(folder, "../.."));
(string Name, string Kind, int Count)[] fights = [("one", "enemy/walker", 1), ("ten", "enemy/walker", 10), ("boss", "enemy/anubis", 1)];

List<string> table = [$"hero\t{string.Join('\t', fights.Select(fight => fight.Name))}"];
foreach (var hero in args is [] ? Enumerable.Range(0, heroes.Length) : args.Select(int.Parse))
{
    var damages = fights.Select(fight => Fight(hero, fight.Kind, fight.Count) / 1000);
    table.Add($"{heroes[hero]}\t{string.Join('\t', damages.Select(damage => $"{damage:0}"))}");
    Console.WriteLine(table[^1]);
}
if (args is []) File.WriteAllLines(Path.Combine(folder, "worth.tsv"), table);

double Fight(int id, string kind, int count)
{
    World.Start(new WorldOptions(content));
    World.Assets.Register(typeof(GameManager).Assembly);
    RandNumber.ResetRandom(id);
    World.Assets.Template("effects/battle")!.Create();
    Template.FromText($"""
        <object name="ground" layer="Ground" tag="ground"><Tilemap tiles="tiles/forest"><map>{new string('#', 60)}</map></Tilemap><TilemapCollider /></object>
        """).Create();
    var hero = World.Assets.Template($"Player/controller/Char_{id}")!.Create(new Vector3(24, 1.3f, 0), Quaternion.Identity).Get<PlayerController>()!;
    var record = new PlayerHero(id) { Level = Level };
    foreach (var row in SkillConfig.Instance.Rows) record.LevelsBySkill[row.ActiveSkillId] = SkillLevel;
    hero.LoadHero(record);
    hero.RecalculateStats();
    hero.EnterBattle();
    var enemies = Enumerable.Range(0, count).Select(place => CreateTarget(kind, 30 + place * 1.2f)).ToList();
    var ai = new AttackingAI(hero, enemies);
    hero.CustomAI = ai;
    new SceneObject("fight").Add<HeroUpdater>(updater => updater.Hero = hero);
    while (!hero.State.IsControlled) World.RunFrame();
    for (var frame = 0; frame < Seconds * 60; frame++)
    {
        ai.Update();
        World.RunFrame();
    }
    var damage = enemies.Sum(enemy => (double)enemy.Stats.Health.Max - enemy.Stats.Health.Value);
    World.Stop();
    return damage;
}

// Creates an enemy that doesn't fight and survives all attacks.
static EnemyController CreateTarget(string kind, float x)
{
    var enemy = World.Assets.Template(kind)!.Create(new Vector3(x, 1.3f, 0), Quaternion.Identity).Get<EnemyController>()!;
    enemy.OnSpawn();
    enemy.SetAppearing(false);
    enemy.Stats.ReplaceMaxHealth(1e7f);
    enemy.Statuses.Request("measure", UnitStatus.CCImmune);
    return enemy;
}

sealed class HeroUpdater : SceneComponent
{
    public PlayerController Hero { get; set; } = null!;

    protected override void OnFixedStep() => Hero.FixedUpdateCharacter();

    protected override void OnEveryFrame() => Hero.UpdateCharacter();
}

/// <summary>AI that keeps the hero at attack range, attacks, and uses the strongest skill that is ready.</summary>
sealed class AttackingAI(PlayerController hero, List<EnemyController> enemies) : IHeroInputSource
{
    public float MoveInput { get; private set; }

    public bool IsAttackRequested { get; private set; }

    public bool IsJumpRequested => false;

    public SkillInput SkillInput { get; private set; }

    public void Update()
    {
        (MoveInput, IsAttackRequested, SkillInput) = (0, false, SkillInput.None);
        // Ignores enemies that are too close, since there always are some in a crowd.
        var target = enemies.Where(enemy => Distance(enemy) >= hero.MinAttackRange).MinBy(Distance) ?? enemies[0];
        if (Distance(target) > hero.MaxAttackRange) MoveInput = MathF.Sign(target.Position2D.X - hero.Position2D.X);
        else if (Distance(target) < hero.MinAttackRange) MoveInput = hero.State.IsFacingLeft ? 1 : -1;
        else
        {
            hero.LookAtTarget(target);
            SkillInput = ReadySkill();
            IsAttackRequested = SkillInput == SkillInput.None;
        }
    }

    float Distance(EnemyController enemy) => MathF.Abs(enemy.Position2D.X - hero.Position2D.X);

    SkillInput ReadySkill()
    {
        for (var skill = SkillInput.Skill4; skill >= SkillInput.Skill1; skill--)
            if (hero.SkillController.CanUseSkill((int)skill))
                return skill;
        return SkillInput.None;
    }
}
