namespace Vantrel.Game;

[Page("TrainingPage", "Training", Icon.Whistle, Feature = Feature.Training)]
[InMenu(MenuPart.Upgrade, 1, "PLAYERS_TRAINING_CLICKED")]
public sealed record ToTraining : Way;

public sealed class TrainingController : BaseController<TrainingView, ToTraining>
{
    TeamTrainingPage page = new();
    PlayersEligibleForTrainingData offered = new();

    /// <summary>Those who are put down for a later match.</summary>
    readonly HashSet<int> chosen = [];

    TrainableMatchData Match => page.TrainableMatch;
    bool IsMember => Game.CurrentUserData is { IsCorvalant: true };

    protected override void Start()
    {
        Wire(View.HelpButton, new ToGameManualCategory(9));
        Wire(View.ReportLink, new ToSquadUpdate());
        View.Match.Pressed = ChooseMatch;
        View.Focus.Change.Pressed = ChooseFocus;
        View.Asked = player => Show(new PlayerPopup(player));
        View.Chosen = player =>
        {
            if (Match.IsMatchFutureMatch) PutDown(player);
            else Run(() => Train(player));
        };
        View.ScheduleButton.Pressed = () => Run(Schedule);
        Open(0);
    }

    protected override void ShownAgain() => Open(Match.MatchId);

    /// <param name="matchId">0: the next one.</param>
    void Open(int matchId) => Load<TeamTrainingPage>(View, ApiHelper.GetTrainingData(matchId), data =>
    {
        Game.Events.LogNewUser("TRAINING_PAGE_VISITED");
        page = data;
        chosen.Clear();
        chosen.UnionWith(Match.ScheduledTrainingPlayersData.Select(scheduled => scheduled.Player.Id));
        ShowOffered();
    });

    /// <summary>Who can train depends on the focus.</summary>
    void ShowOffered()
    {
        int focus = Match.CurrentTrainingType.Id;
        var address = Match.IsMatchFutureMatch
            ? ApiHelper.GetPlayersEligibleForSchedulerTrainingDataForRevampedTraining(focus) : ApiHelper.GetPlayersEligibleForTrainingData(Match.MatchId, focus);
        Load<PlayersEligibleForTrainingData>(View, address, answer =>
        {
            offered = answer;
            Show();
        });
    }

    void Show() => View.Show(page, offered, Game.Shirt, IsMember, chosen);

    void ChooseMatch()
    {
        if (!IsMember) Game.Go(new ToMemberFeatures(1, "Schedule_Training"));
        else Game.Dialogs.ShowDropdownPopover(
            "Select Match", page.MatchListDropdownData.Select(match => match.Value), dismissAllowed: true, choice => Open(page.MatchListDropdownData[choice].Id));
    }

    void ChooseFocus()
    {
        if (!Match.CanChangeTrainingFocus)
            Game.Dialogs.ShowToast("Somebody has trained for this match already, so its focus stays as it is.");
        else Show(new TrainingFocusPopup(page.TrainingTypes, Match.CurrentTrainingType.Name, Game.Shirt, focus =>
        {
            if (!focus.IsAllowed)
            {
                Game.Dialogs.ShowToast(focus.NotAllowedString);
                return;
            }
            Match.CurrentTrainingType = focus;
            chosen.Clear();
            ShowOffered();
        }));
    }

    void PutDown(Player player)
    {
        int places = Match.CurrentTrainingType.MaxPlayersAllowed;
        if (!chosen.Remove(player.Id))
        {
            if (chosen.Count < places) chosen.Add(player.Id);
            else Game.Dialogs.ShowToast("Max players limit reached.");
        }
        Show();
    }

    /// <summary>The code under which somebody is put down: his own focus where each has one, otherwise the team's.</summary>
    KeyValuePair<string, string> CodeOf(Player player)
    {
        var focus = Match.CurrentTrainingType;
        int code = TrainingFocus.Of(focus.Name).IsIndividual ? new[] { 7, 5, 6 }[View.OwnFocus(player)] : focus.Id == 1 ? 10 : focus.Id;
        return new($"player_training_type_data[{player.Id}]", $"{code}");
    }

    async Task Train(Player player)
    {
        Game.Events.LogNewUser($"TRAINING_STARTED_{Match.AlreadyTrainedPlayersData.Count + 1}");
        var focus = TrainingFocus.Of(Match.CurrentTrainingType.Name);
        var craft = focus.Craft ?? player.MainCraft();
        KeyValuePair<string, string>[] form = [new("overall_training_type", $"{Match.CurrentTrainingType.Id}"), CodeOf(player), new("fitness_percent", "0")];
        var answer = await Request<InstantTrainingReportResponse>(ApiHelper.TrainForMatch(Match.MatchId), form, loading: "Training Player..");
        if (answer is not { InstantTrainingLogs: [var report, ..] }) return;
        bool isFirst = Match.AlreadyTrainedPlayersData.Count == 0;
        await Show(new TrainingReportPopup(report, $"{focus.Label} training", craft, player.StarsFor(craft))).Left();
        Open(Match.MatchId);
        // the first one of a match prepares it
        if (isFirst)
            Game.ShowPreparation(answer.PreparationBarData, Chore.Training, answer.OpponentTeamName, answer.OddsOfWinningBeforeTheAction, answer.OddsOfWinning);
    }

    async Task Schedule()
    {
        var players = offered.Players.Where(player => chosen.Contains(player.Id));
        KeyValuePair<string, string>[] form =
        [
            new("overall_training_type", $"{Match.CurrentTrainingType.Id}"), .. players.Select(CodeOf), new("fitness_percent", "0"), new("match_id", $"{Match.MatchId}"),
        ];
        if (await Request<ResponseDataModel>(ApiHelper.SubmitSchedulerTrainingDataForRevampedTraining(), form) is { } answer) Game.Dialogs.ShowToast(answer.GetErrorMessage());
    }
}
