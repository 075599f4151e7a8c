namespace Vantrel.Game;

/// <summary>
/// The squad in groups: the player who is at the academy, those who can go there, and those who lack experience or
/// skill. Pressing a player's picture shows his card.
/// </summary>
public sealed class AcademySquad : Column
{
    public AcademySquad() => Gap = Space.Small;

    /// <summary>Whether to leave out the player at the academy, because the page already shows him elsewhere.</summary>
    public bool HidesStudent { get; init; }

    /// <summary>Called with the player whose row is pressed, to show his traits.</summary>
    public Action<Player>? PlayerPressed { get; set; }

    /// <param name="current">The ID of the player whose traits are shown at the moment.</param>
    public void Show(EliteAcademyPageData data, int current = 0)
    {
        DestroyChildren();
        var student = data.TraitTrees.PlayerInEliteAcademy;
        var ready = data
            .QualifiedSquad.Players.Where(player => player.CanLearnTrait && player.Id != student.Id)
            .ToArray();
        if (student.Id > 0 && !HidesStudent)
            Group("At the academy", "", [student], (row, player) => row.ShowStudent(player));
        Group("Ready to learn", "", ready, (row, player) => row.ShowReady(player));
        Group(
            "Need more experience",
            "Players gain experience in matches, especially in 20-over ones: in the league, in cups and in challenges. The captain gains even more.",
            data.InexperiencedPlayers,
            (row, player) => row.ShowProgress(player, player.Experience)
        );
        Group(
            "Need better skills",
            "Improve them with training, the personal coach or the time machine.",
            data.UnskilledPlayers,
            (row, player) => row.ShowProgress(player, player.BestSkill())
        );

        void Group(string name, string help, IReadOnlyCollection<Player> players, Action<AcademyPlayerRow, Player> fill)
        {
            if (players.Count == 0)
                return;
            var heading = Add(new Heading(name));
            if (help != "")
                heading.Add(
                    new IconButton(Icon.InformationVariant, 44)
                    {
                        TouchMargin = Space.Small,
                        Tip = () => new Hint(help),
                    }
                );
            foreach (var player in players)
            {
                var row = Add(
                    new AcademyPlayerRow
                    {
                        IsHighlighted = player.Id == current,
                        Pressed = () => PlayerPressed?.Invoke(player),
                        FacePressed = () => this.Show(new PlayerPopup(player)),
                    }
                );
                fill(row, player);
            }
        }
    }
}
