/*
 * Fills the training lab page with options from the server, then shows the training history of the
 * chosen player. OnStart asks for the options; LoadHistory runs once they have arrived, and again
 * whenever either field changes.
 */
namespace Vantrel.Game;

[Page("AdvancedTrainingLabPage", "Training lab", Icon.Flask)]
public sealed record ToTrainingLab : Route;

public sealed class TrainingLabController : BaseController<TrainingLabView, ToTrainingLab>
{
    TrainingLabData lab = new();

    protected override void OnStart()
    {
        View.PlayerField.Changed += _ => LoadHistory();
        View.TypeField.Changed += _ => LoadHistory();
        Load(View, ApiHelper.GetTrainingLab(), data =>
        {
            // LoadHistory looks the player up in this field, so it is set before that call.
            lab = data;
            View.ShowOptions(lab);
            LoadHistory();
        });
    }

    void LoadHistory()
    {
        var player = lab.Players[View.PlayerField.SelectedIndex];
        // the server numbers the kinds of training from 1, in the order of their names
        int trainingType = View.TypeField.SelectedIndex + 1;
        var request = ApiHelper.GetTrainingProgress(player.Id, trainingType);
        Load(View.History, request, history => View.ShowHistory(player, history));
    }
}
