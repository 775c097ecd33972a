namespace Eightfold.Tests;

public class ActionButtonTests
{
    [Fact]
    public void ASkillCountsDownInTenthsAndOneToBeLearnedSaysWhen()
    {
        using var world = new GameWorld();
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        DataSceneManager.Instance.SaveDataPVE(DifficultLevel.Normal, mapId: 1, stageId: 1, battleId: 0, "Forest_1");
        DataSceneManager.Instance.UserPlayData = new DataUserPlay { ListPlayerHero = [new PlayerHero(0) { Level = 1, Skills = { [1] = 1 } }] };
        World.Scenes.Load(nameof(NameScene.gameplayPVEMode));
        world.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false } battle && battle.UserInGame.CurrentController.State.IsControl);

        Assert.Equal((false, true, true, "Lv.5"), (IsSeen("skill1/lock"), IsSeen("skill1/face"), IsSeen("skill2/lock"), Read("skill2/lock/level")));
        world.Input.Hold(Key.D1);
        world.Step(2);
        world.Input.Release(Key.D1);
        var skill = ManagerModeBase.Instance!.UserInGame.CurrentController.PlayerActionController.GetSkill(SkillActiveSlot.Skill1)!;
        world.StepUntil(() => skill.CalculateRemainTimeCooldown() is > 0 and < 1);
        Assert.Matches(@"^[01]\.\d$", Read("skill1/face/seconds"));
        world.StepUntil(() => !IsSeen("skill1/face/seconds"));
        Assert.Equal(0, skill.CalculateRemainTimeCooldown());
        Assert.Empty(world.Complaints);
    }

    private static bool IsSeen(string path) => Find(path).IsActive;

    private static string Read(string path) => Find(path).Get<Text>()!.Content;

    private static SceneObject Find(string path) => World.Scenes.Find($"battle/controls/{path}")!;
}
