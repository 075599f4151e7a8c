namespace Vantrel.Game;

/// <param name="Id">The player whose trainings are seen first.</param>
[Page("AdvancedTrainingLabPage", "Training lab", Icon.Flask)]
public sealed record ToTrainingLab(int Id = 0) : Way;

public sealed class TrainingLabController : BaseController<TrainingLabView, ToTrainingLab>
{
    AdvancedTrainingLabData lab = new();

    protected override void Start()
    {
        View.PlayerField.Changed += _ => Run(ShowHistory);
        View.TypeField.Changed += _ => Run(ShowHistory);
        Load(View, ApiHelper.GetPlayerTrainingData(), data =>
        {
            lab = data;
            View.Show(lab);
            View.PlayerField.Chosen = Math.Max(0, lab.Players.FindIndex(player => player.Id == Given.Id));
            Run(ShowHistory);
        });
    }

    async Task ShowHistory()
    {
        var (player, type) = (lab.Players[View.PlayerField.Chosen], View.TypeField.Chosen);
        var history = await Request(ApiHelper.GetPlayerLevelLogs(player.Id, type + 1));
        // what was asked for last counts
        if (history != null && player == lab.Players[View.PlayerField.Chosen] && type == View.TypeField.Chosen) View.Show(player, history);
    }
}
