namespace Eightfold;

/// <summary>Frequently asked questions. A press on one shows the answer. The text keys are "question_1", "answer_1" and so on.</summary>
public sealed class HelpQuestions : SceneComponent
{
    [FromTemplate] private Template RowTemplate { get; set; } = null!;

    protected override void OnCreated()
    {
        for (var id = 1; Localize.Has($"question_{id}"); id++)
        {
            var (question, answer) = ($"question_{id}", $"answer_{id}");
            var row = RowTemplate.Create(Transform);
            row.GetInChildren<Text>(includeInactive: true)!.Key = question;
            row.Get<Button>()!.Clicked.Add(_ =>
                PopupManager.Instance.OpenNotificationWithTitle(answer.Localize(), question.Localize(), isYesNo: false, yesKey: "ok"));
        }
    }
}
