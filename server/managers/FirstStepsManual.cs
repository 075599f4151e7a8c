namespace Vantrel.Server;

sealed class FirstStepsManual() : ManualSection(ManualTopic.FirstSteps, "First steps", "my_team", place: 20,
    ("What should I do first?",
     "Play a five-over match: press \"Play now\" at home. It takes a few minutes, and your first wins are paid best. Meanwhile the league goes on by itself."),
    ("Where is the list of my first steps?",
     "At home, press \"All\", then \"First steps\". Each step is done once and brings reputation, and that opens the gym, the auctions and much more."),
    ("What are the daily goals?",
     $"Small goals that pay when you collect them. Every day there is also a bonus for {Goals.Wins} wins on the 5-over ladder. New ones come once a day; "
         + "their page counts down to them."),
    ("Do I get something for coming back?",
     "Yes, a reward on every day on which you play. It grows for seven days in a row; if you miss a day, you start again with the first."));
