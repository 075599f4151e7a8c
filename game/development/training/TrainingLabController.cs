namespace Vantrel.Game;

[Page("AdvancedTrainingLabPage", "Training lab", Icon.Flask)]
public sealed record ToTrainingLab : Route;

public sealed class TrainingLabController : BaseController<TrainingLabView, ToTrainingLab>
{
    AdvancedTrainingLabData lab = new();

    protected override void Start()
    {
        View.PlayerField.Changed += _ => LookAtHistory();
        View.TypeField.Changed += _ => LookAtHistory();
        Load(View, ApiHelper.GetPlayerTrainingData(), data =>
        {
            lab = data;
            View.Show(lab);
            LookAtHistory();
        });
    }

    void LookAtHistory()
    {
        var player = lab.Players[View.PlayerField.Chosen];
        Load(View.History, ApiHelper.GetPlayerLevelLogs(player.Id, View.TypeField.Chosen + 1), history => View.Show(player, history));
    }
}
