using System.Text.RegularExpressions;

namespace Vantrel.Trials;

/// <summary>
/// Keeps pages open until a countdown on them ends, or until something happens in the world. Afterwards they must show
/// and do the same as newly opened pages.
/// </summary>
sealed partial class Moments : Trial
{
    /// <summary>The number of pages that are open at a time.</summary>
    const int OpenPages = 16;

    /// <summary>
    /// Pages are opened this many seconds before an event, and are checked this many seconds after it.
    /// </summary>
    const int Before = 6;
    const int After = 8;

    /// <summary>Pages that show what other managers do. They aren't updated while they are open.</summary>
    static readonly Type[] pagesOfOthers =
    [
        typeof(ToAuctions),
        typeof(ToTransferGuru),
        typeof(ToLeaderboards),
        typeof(ToFiveOverLadder),
        typeof(ToFiveOverPool),
        typeof(ToPlayNowPool),
        typeof(ToForum),
        typeof(ToForumUpdate),
        typeof(ToPowerUps),
        typeof(ToStatisticsCenter),
        typeof(ToInviteFriends),
        typeof(ToSearch),
    ];

    /// <summary>Pages that show their contents only once.</summary>
    static readonly Type[] newsPages =
    [
        typeof(ToNewsPopups),
        typeof(ToLevelUp),
        typeof(ToDailyReward),
        typeof(ToNotifications),
        typeof(ToMessages),
    ];

    /// <summary>Something that happens at a known time, and the page that counts down to it, if there is one.</summary>
    readonly record struct Moment(string Name, DateTimeOffset At, Route? Page = null);

    public override string Question => "Does a page that is left open stay up to date?";

    public override void Run(TrialSession session)
    {
        session.Pages.RemoveAll(page => pagesOfOthers.Concat(newsPages).Contains(page.GetType()));
        var awaitedCounts = new Dictionary<string, int>();
        var countdowns = new List<Moment>();
        var seats = Enumerable.Range(0, OpenPages).Select(_ => session.StartGame()).ToList();
        while (!session.IsOver)
        {
            var moment = ChooseNextMoment(session, awaitedCounts, countdowns);
            AdvanceWorldTo(session, moment.At.AddSeconds(-Before));
            // pages that count down to this moment are opened first
            var pagesWithCountdown = countdowns
                .FindAll(countdown => (countdown.At - moment.At).Duration().TotalSeconds < 2)
                .ConvertAll(countdown => countdown.Page);
            var pages = session.Pages.OrderByDescending(pagesWithCountdown.Contains).ThenBy(_ => session.Dice.Next());
            var openPages = seats.Zip(pages, (seat, page) => new OpenPage(session, seat, page)).ToList();
            // while the pages were being opened, time passed only on their screens: now the world catches up
            session.AdvanceWorld(Seat.OpeningSeconds);
            countdowns.AddRange(openPages.SelectMany(page => page.Countdowns));
            session.AdvanceTime(Before + After);
            session.Findings.Count("moments");
            foreach (var page in openPages)
                page.Read();
            foreach (var page in openPages)
                page.Compare(moment.Name);
        }
    }

    static void AdvanceWorldTo(TrialSession session, DateTimeOffset time)
    {
        const double MaxStep = 30;
        while (session.Clock.Now < time)
        {
            double secondsLeft = (time - session.Clock.Now).TotalSeconds;
            session.AdvanceWorld(Math.Min(secondsLeft, MaxStep));
        }
    }

    /// <summary>Returns the next event. Events that have been awaited more often than others are skipped.</summary>
    /// <param name="awaitedCounts">How often each event has been awaited, by name.</param>
    static Moment ChooseNextMoment(TrialSession session, Dictionary<string, int> awaitedCounts, List<Moment> countdowns)
    {
        var world = session.World;
        var now = session.Clock.Now;
        countdowns.RemoveAll(countdown => countdown.At < now);
        var scheduledMoments = world
            .ComponentsOf<IScheduled>()
            .Where(component => component.Due < long.MaxValue)
            .Select(component => CreateMoment(component.GetType().Name, world.Clock.SecondsTo(component.Due)));
        var moments = scheduledMoments
            .Append(CreateMoment("midnight", world.Clock.SecondsToTomorrow))
            .Concat(countdowns)
            .Where(moment => moment.At > now.AddSeconds(Before))
            .ToList();
        int lowestCount = moments.Min(CountAwaited);
        var nextMoment = moments.Where(moment => CountAwaited(moment) <= lowestCount + 1).MinBy(moment => moment.At);
        awaitedCounts[nextMoment.Name] = CountAwaited(nextMoment) + 1;
        return nextMoment;

        Moment CreateMoment(string name, int seconds) => new(name, now.AddSeconds(seconds));
        int CountAwaited(Moment moment) => awaitedCounts.GetValueOrDefault(moment.Name);
    }

    /// <summary>The text of a countdown that has ended.</summary>
    const string Zero = "0:00";

    /// <summary>
    /// Matches text that can change every second: countdowns, the time since an event, and growing amounts.
    /// </summary>
    [GeneratedRegex(
        @"[Jj]ust now|[Ss]een \d+ times?|(\d+:)+\d\d|(\d+ ?(days?|hours?|minutes?|seconds?|[ydhm])\b ?)+(ago)?|\d[\d.]*[KM]\b|\d+(,\d{3})+"
    )]
    private static partial Regex ChangingTexts { get; }

    /// <summary>An open page, including any popup that was opened on it by pressing a button.</summary>
    sealed class OpenPage
    {
        readonly TrialSession session;
        readonly Seat seat;
        readonly Route page;

        /// <summary>The action that has opened the popup, or null if none was performed.</summary>
        readonly UserAction? openingAction;
        readonly Node? popup;

        /// <summary>
        /// The game's preferences before the page was opened. The game in which the page is opened again starts with
        /// them: otherwise, it wouldn't show messages that appear only once, and couldn't repeat a change of settings.
        /// </summary>
        readonly MemoryPreferences preferencesBefore;
        List<string> texts = [];

        public OpenPage(TrialSession session, Seat seat, Route page)
        {
            this.session = session;
            this.seat = seat;
            this.page = page;
            preferencesBefore = new(seat.Preferences);
            Open(seat);
            if (session.Dice.Next(2) == 0)
            {
                var action = seat.Input.Choose(session.Dice);
                if (TryPerformWithoutChange(action))
                    openingAction = action;
                else
                {
                    preferencesBefore = new(seat.Preferences);
                    Open(seat);
                }
            }
            popup = seat.Popup;
        }

        /// <summary>
        /// Performs an action. Returns false if it has changed something in the world, led to another page or wasn't
        /// possible.
        /// </summary>
        bool TryPerformWithoutChange(UserAction action)
        {
            // buttons that repeat while they are held down aren't pressed, because they send their changes to the
            // server later
            if (seat.Input.Find(action) is Pressable { RepeatInterval: not null })
                return false;
            bool isHarmless = false;
            session.RunAndUndo(() =>
            {
                bool isDone = seat.Input.Perform(action);
                isHarmless = isDone && seat.Game.Page?.Route == page && session.Changes.Count == 0;
            });
            return isHarmless;
        }

        /// <summary>
        /// Opens the page from the home page, so that going back leads there, and closes everything on top of it.
        /// </summary>
        void Open(Seat seat)
        {
            seat.Go(new ToHome());
            seat.Go(page);
            if (Routes.PageOf(page).Placement == PagePlacement.Framed)
                seat.CloseAll();
        }

        public IEnumerable<Moment> Countdowns =>
            seat
                .ActivePart.DescendantsAndSelf()
                .OfType<CountdownTimer>()
                .Where(timer => timer is { IsVisible: true, TimeLeft: > 0 })
                .Select(timer => new Moment(
                    $"{page.GetType().Name}'s {timer.Parent!.Parent!.GetType().Name}",
                    session.Clock.Now.AddSeconds(timer.TimeLeft),
                    page
                ));

        public void Read() => texts = TextsOf(seat);

        /// <summary>Checks that the page shows and does the same as a newly opened one.</summary>
        public void Compare(string moment)
        {
            session.Findings.Count("pages");
            // skips matches, because a new game would show a different moment, and popups that opened automatically,
            // because they are shown only once
            if (seat.Game.Page?.RootView is MatchViewBase || seat.Popup != popup)
                return;
            var action = seat.Input.Choose(session.Dice);
            if (ReadInNewGame(action) is not var (newTexts, newResult))
                return;
            // some words are chosen at random, so a difference only counts if a second new page confirms it
            bool areTextsEqual = newTexts.ToHashSet().SetEquals(texts);
            if (!areTextsEqual && ReadInNewGame(action) is var (confirmingTexts, _))
                CompareTexts(newTexts, confirmingTexts);

            string? result = null;
            session.RunAndUndo(() => result = PerformAndDescribe(seat, action));
            // a page that was opened earlier may offer an action that a new page lacks. This is a fault only if the
            // server refuses the action
            bool isOnlyMissing = newResult == null && seat.Refusals.Count == 0;
            if (result != newResult && !isOnlyMissing)
                Report("DOES", $"{action} {result} ANEW {newResult}");

            void CompareTexts(List<string> newTexts, List<string> confirmingTexts)
            {
                var outdatedTexts = texts.Except(newTexts).Except(confirmingTexts).ToList();
                var missingTexts = newTexts.Intersect(confirmingTexts).Except(texts).Except([Zero]).ToList();
                if (outdatedTexts.Count + missingTexts.Count == 0)
                    return;
                string outdated = string.Join(" | ", outdatedTexts.Take(8));
                string missing = string.Join(" | ", missingTexts.Take(8));
                Report("SAYS", $"{outdated} ANEW {missing}");
            }

            void Report(string kind, string what) =>
                session.Findings.Report(
                    kind,
                    $"{page.GetType().Name} {openingAction}: {what}",
                    $"{session.Scenario.Name}, {moment}"
                );
        }

        /// <summary>
        /// Opens the same page in a newly started game, and returns its texts and the effect of the action. Returns
        /// null if the page can't be opened there.
        /// </summary>
        (List<string> Texts, string? Result)? ReadInNewGame(UserAction action)
        {
            (List<string>, string?)? textsAndResult = null;
            session.RunAndUndo(() =>
            {
                var newGame = session.StartGame(preferencesBefore);
                Open(newGame);
                if (openingAction == null || newGame.Input.Perform(openingAction))
                {
                    newGame.Advance(1, .25f);
                    textsAndResult = (TextsOf(newGame), PerformAndDescribe(newGame, action));
                }
                session.CloseGame(newGame);
            });
            return textsAndResult;
        }

        /// <summary>Returns the texts on the page, except chat messages, because other managers write those.</summary>
        static List<string> TextsOf(Seat seat)
        {
            var chatTexts = seat.ActivePart.DescendantsAndSelf().OfType<ChatBar>().SelectMany(ScreenReader.TextsOf);
            return [.. ScreenReader.TextsOf(seat.ActivePart).Except(chatTexts).Select(MaskChangingTexts)];
        }

        static string MaskChangingTexts(string text) =>
            ChangingTexts.Replace(text, part => IsEndedCountdown(part.Value) ? Zero : "~");

        static bool IsEndedCountdown(string text) => text.Trim('0', ':') == "";

        /// <summary>Describes where an action leads, and what it changes. Returns null if it isn't possible.</summary>
        string? PerformAndDescribe(Seat seat, UserAction action)
        {
            var changesBefore = session.Changes;
            seat.Refusals.Clear();
            if (!seat.Input.Perform(action))
                return null;
            var changedTypes = session
                .Changes.Except(changesBefore)
                .Select(change => change.Entity.Split(' ')[0])
                .Except(["Manager", "ChatVisit"])
                .Order();
            return Findings.MaskNumbers(
                string.Join(
                    " ",
                    [
                        seat.Game.Page?.Route.GetType().Name,
                        seat.Popup?.GetType().Name,
                        .. seat.Refusals.Distinct(),
                        .. changedTypes,
                    ]
                )
            );
        }
    }
}
