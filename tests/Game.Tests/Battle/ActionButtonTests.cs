/*
 * Checks what the battle's skill buttons show, first in the loaded gameplay scene with a hero,
 * then on a button built alone from its template. Both tests create a GameWorld first and switch
 * to English, because expected texts such as "Lv. 5" are literals. The private helpers look
 * controls up by path below battle/controls, so they only serve the scene test.
 */
namespace Eightfold.Tests;

public class ActionButtonTests
{
    [Fact]
    public void SkillButtonShowsCooldownOrUnlockLevel()
    {
        using var world = new GameWorld();
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        BattleParameters.Instance.PrepareCampaign(DifficultyLevel.Normal, mapId: 1, stageId: 1, battleId: 0, "Forest_1");
        BattleParameters.Instance.PlayerTeam = new TeamData { Heroes = [new PlayerHero(0) { Level = 1, LevelsBySkill = { [1] = 1 } }] };
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        // The pattern fails on null too, so the wait also covers the frames before the battle
        // instance exists.
        world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } battle && battle.PlayerTeam.CurrentHero.State.IsControlled);

        Assert.Equal((false, true, true, "Lv. 5"),
            (IsVisible("skill1/lock"), IsVisible("skill1/face"), IsVisible("skill2/lock"), GetText("skill2/lock/level")));
        world.Press(Key.D1, 2);
        var skill = ManagerModeBase.Instance!.PlayerTeam.CurrentHero.PlayerActionController.GetSkill(SkillSlot.Skill1)!;
        // The lower bound excludes 0, the value of a finished cooldown. The label is thus read in
        // the last second, where 0.97 may already be rounded to "1.0"; hence the pattern's
        // optional leading 1.
        world.StepUntil(() => skill.GetRemainingCooldown() is > 0 and < 1);
        Assert.Matches(@"^[01]\.\d$", GetText("skill1/face/seconds"));
        world.StepUntil(() => !IsVisible("skill1/face/seconds"));
        Assert.Equal(0, skill.GetRemainingCooldown(), 0.02f);
        Assert.Empty(world.LoggedProblems);
    }

    /// <summary>The cooldown runs without a hero, and can be extended or shortened.</summary>
    [Fact]
    public void CooldownButtonWorksWithoutHero()
    {
        using var world = new GameWorld();
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        var buttonObject = Template.FromText("<object><Canvas /><use template='ui/battle/action_button' name='button' /></object>").Create().Child("button")!;
        // With ActionButton disabled, CooldownButton has to run the cooldown by itself.
        buttonObject.Get<ActionButton>()!.Enabled = false;
        var button = buttonObject.Get<CooldownButton>()!;
        button.Init(isLocked: true, requiredLevel: 12);
        Assert.Equal((false, "Lv. 12"), (buttonObject.Child("face")!.IsActive, buttonObject.Child("lock/level")!.Get<Text>()!.Content));

        button.Init(isLocked: false);
        button.StartCooldown(5);
        Assert.Equal("5.0", buttonObject.Child("face/seconds")!.Get<Text>()!.Content);
        world.Step(2 * 60);
        Assert.Equal(3, button.RemainingSeconds, 0.1f);
        // About 3 seconds are left, so this leaves 1. The 61 frames outlast it by one, and the
        // rest must then be exactly 0, not negative.
        button.ExtendCooldown(-2);
        world.Step(61);
        Assert.Equal((0, false), (button.RemainingSeconds, buttonObject.Child("face/seconds")!.IsActive));
    }

    private static bool IsVisible(string path) => FindControl(path).IsActive;

    private static string GetText(string path) => FindControl(path).Get<Text>()!.Content;

    private static SceneObject FindControl(string path) => World.Scenes.Find($"battle/controls/{path}")!;
}
