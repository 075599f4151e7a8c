namespace Vantrel.Game;

/// <summary>The time machine, which makes a player both better and older.</summary>
public abstract partial class ProfileControllerBase<TView>
{
    bool hasTravelled;

    /// <summary>Whether the manager has been led here to use the time machine, and hasn't done so yet.</summary>
    bool NeedsTimeMachine =>
        Args.PointsAtTimeMachine
            ? !hasTravelled
            : Args.ShowTimeMachineTutorial && !Game.SeenHints.Has(PlayerLessons.TravelledKey);

    protected void OpenTimeMachine()
    {
        Log("CLICKED");
        // an empty list from the server means all skills
        var skills = Profile.TimeMachineSkillKeys is { Count: > 0 } sorted
            ? sorted
            : [.. PlayerSkill.All.Select(each => each.Key)];
        // the tutorial starts with bowling
        string requestedSkill =
            Args.ShowTimeMachineTutorial
            && skills.Contains(SkillKey.BowlingMain)
            && IsFirstTime("show_time_machine_tutorial_preference")
                ? SkillKey.BowlingMain
                : skills[0];
        // the skill whose levels are shown; empty until the first levels have arrived
        string shownSkill = "";
        var machine = Show(new TimeMachineView { GetGlintcoins = () => Game.Manager.Glintcoins });
        machine.Glintcoins.Pressed = machine.Glintcoins.PlusButton!.Pressed = OpenGlintcoinsShop;
        machine.Show(Player, [.. skills]);
        machine.SkillSelected = chosen =>
        {
            Log($"{chosen}_SELECTED");
            Run(() => Offer(chosen));
        };
        machine.GrowButton.Pressed = () =>
            Run(async () =>
            {
                if (machine.SelectedLevel is not { } wanted)
                    return;
                string key = shownSkill;
                string level = wanted.LevelName;
                string name = Profile.TimeMachineSkillNames.ElementAtOrDefault(skills.IndexOf(shownSkill))
                    ?? PlayerSkill.NameOf(shownSkill);
                Log($"{key}_{level}_{wanted.GlintcoinsRequired}_CREDITS_CLICKED");
                if (Game.Manager.Glintcoins < wanted.GlintcoinsRequired)
                {
                    await OfferGlintcoins(wanted);
                    return;
                }
                string older = new Player { Age = wanted.ResultingAge }.GetDisplayAge();
                bool confirmed = await Game.Dialogs.Confirm(
                    "Confirm",
                    $"Increase his {name} to {level}? He'll be {older} old.",
                    "OK",
                    "Cancel"
                );
                Log(confirmed ? "CREDITS_CONFIRMED" : "CREDITS_CANCELLED");
                if (confirmed)
                    await Grow(key, name, wanted);
            });
        Run(() => Offer(requestedSkill));
        if (NeedsTimeMachine)
            Game.Assistant.PointAt(machine.GrowButton, Direction.Down);

        // 7 is Division VII, in which the time machine becomes available
        void Log(string what) => Game.Events.LogPurchase($"7_PLAYER_TIME_MACHINE_{what}");

        async Task Offer(string chosen)
        {
            requestedSkill = chosen;
            var offer = await Request(ApiHelper.GetTimeMachineLevels(Args.Id, chosen));
            if (requestedSkill != chosen)
                return;
            if (offer != null)
                machine.Show(shownSkill = chosen, offer);
            else if (shownSkill == "")
                machine.ClosePopup();
            else
                machine.SelectedSkill = shownSkill;
        }

        async Task Grow(string key, string name, TimeMachineLevel wanted)
        {
            var request = ApiHelper.UseTimeMachine(Args.Id, key, wanted.Level);
            if (await Request(request, refused: answer => HandleRefusal(answer, wanted)) is not { } answer)
                return;
            hasTravelled = true;
            await machine.AnimateTravel();
            machine.ClosePopup();
            Player.SkillIndex = answer.SkillIndex;
            var learnt = new PlayerTrainingReport
            {
                Player = Player,
                SkillIndexIncrease = answer.SkillIndexIncrease,
                SkillGains = answer.SkillGains,
            };
            await BackFrom(
                Show(
                    new TrainingReportPopup(
                        learnt,
                        "Back from the time machine",
                        PlayerSkill.DisciplineOf(key),
                        starsBefore: null
                    )
                )
            );
            if (Args.ShowTimeMachineTutorial)
                Game.Assistant.Advise(PlayerLessons.BackFromTimeMachine(Player.Name, name));
            Refresh();
        }

        void HandleRefusal(ApiResponse answer, TimeMachineLevel wanted)
        {
            if (answer.Status == ResponseStatus.GlintcoinsRequired)
            {
                Run(() => OfferGlintcoins(wanted));
                return;
            }
            // any other refusal means that the player has changed since the time machine was opened
            machine.ClosePopup();
            Game.Dialogs.ShowToast(answer);
            Refresh();
        }
    }

    async Task OfferGlintcoins(TimeMachineLevel wanted)
    {
        Game.Events.LogPurchase("TIME_MACHINE_CREDITS_FAILED");
        int missing = (int)(wanted.GlintcoinsRequired - Game.Manager.Glintcoins);
        string question = $"Oops, you need {Quantity.Of(missing, "more Glintcoin")} to get to {wanted.LevelName}!";
        if (await Game.Dialogs.Confirm("Glintcoins", question, "Shop", "Not now"))
            OpenGlintcoinsShop();
    }

    void OpenGlintcoinsShop() => Game.OpenGlintcoinsShop("time_machine_player_profile");
}
