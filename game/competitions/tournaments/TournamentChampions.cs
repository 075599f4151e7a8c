namespace Vantrel.Game;

/// <summary>Shows the latest winners of tournaments, and the two leaderboards of the special tournaments.</summary>
public sealed class TournamentChampions : Column
{
    readonly WinnersStrip winners = new() { ToEdges = true };
    readonly Label title = new("", TextStyles.Heading);

    /// <summary>Shows the prize for first place in each leaderboard.</summary>
    readonly Node prize = new() { Grow = 1 };
    readonly CountdownTimer timer = new(TextStyles.SmallFigure.FixedDigits);
    readonly RankingPanel ranking = new();
    readonly EmptyList none = new("No manager has won a tournament yet. Be the first!", sign: Icon.Trophy, large: true)
    {
        Padding = new Inset(Space.Large, 100, Space.Large, 0),
    };
    readonly Column boards;
    SpecialTournamentLeaderboardsData data = new();
    int ownTeam;

    public TournamentChampions()
    {
        Gap = Space.Medium;
        Boards.Changed += _ => ShowBoard();
        boards = new()
        {
            Grow = 1,
            Gap = Space.Medium,
            Active = false,
            Children =
            [
                new Row
                {
                    Gap = Space.Small,
                    Padding = new Inset(4, 0),
                    Children = [title, prize, new Label("Resets in", TextStyles.Note), timer, InfoButton],
                },
                new Row { Gap = Space.Small, Children = [Boards, ShareBoardButton] },
                ranking,
            ],
        };
        var lately = new Row
        {
            Gap = Space.Small,
            Children = [new Heading("Winners") { Grow = 1 }, ChallengerCupLink, ShareWinnersButton],
        };
        Children = [lately, winners, boards, none];
    }

    /// <summary>Leads to all winners of the Challenger Cup.</summary>
    public Link ChallengerCupLink { get; } = new("Challenger Cup champions");

    public SegmentedControl Boards { get; } = new("Most runs", "Most hundreds") { Name = nameof(Boards), Grow = 1 };
    public IconButton InfoButton { get; } =
        new(Icon.InformationVariant, 44) { Name = nameof(InfoButton), TouchMargin = Space.Small };

    public IconButton ShareWinnersButton { get; } = Share(nameof(ShareWinnersButton));
    public IconButton ShareBoardButton { get; } = Share(nameof(ShareBoardButton));

    static IconButton Share(string name) => new(Icon.Camera, 44) { Name = name, TouchMargin = Space.Small };

    public void Show(List<TournamentWinner> winners)
    {
        ShareWinnersButton.Active = this.winners.Active = winners.Count > 0;
        none.Active = winners.Count == 0 && !boards.Active;
        this.winners.Show(winners, titled: true);
    }

    public void Show(SpecialTournamentLeaderboardsData data, int ownTeamId)
    {
        ownTeam = ownTeamId;
        this.data = data;
        title.Text = data.LeaderboardTitle;
        boards.Active = data.Leaderboard1.Count + data.Leaderboard2.Count > 0;
        none.Active = !boards.Active && !winners.Active;
        prize.DestroyChildren();
        if (PlacePrize.Of(data.Prize) is { } won)
            prize.Add(won.CreateLabel(TextStyles.SmallFigure));
        timer.Show(data.SecondsUntilReset);
        ShowBoard();
    }

    void ShowBoard()
    {
        var (board, heading) =
            Boards.SelectedIndex == 0
                ? (data.Leaderboard1, data.Leaderboard1ColumnHeading)
                : (data.Leaderboard2, data.Leaderboard2ColumnHeading);
        var rows = board.Where(row => row.Position >= 0).OrderBy(row => row.Position).ToList();
        ranking.Show(
            rows.ConvertAll(row => new RankingEntry(
                row.Team.Name,
                row.Team.User.UserName,
                row.Team.User.ProfilePictureUrl,
                row.Value,
                () => this.Go(new ToTeam(row.Team.Id, "tournament"))
            )),
            heading.ToLowerInvariant(),
            rows.FindIndex(row => row.Team.Id == ownTeam) + 1
        );
    }
}
