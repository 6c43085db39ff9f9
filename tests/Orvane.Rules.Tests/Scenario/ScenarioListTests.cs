namespace Orvane.Rules.Tests;

public class ScenarioListTests
{
    [Fact]
    public void One_broken_folder_hides_no_other_scenario()
    {
        using var folder = Some.folder();
        var sc = Some.war("Red", "Blue");
        var shelf = new ScenarioShelf();
        sc.settings.defaultWinningScore = 77;
        folder.file("Scenarios/Good/scenario.json", """{"name":"Good","winningScore":15}""");
        folder.file("Scenarios/Good/localization.csv", "KEY;English;French\nGood;The Good War;La bonne guerre");
        folder.file("Scenarios/Impossible/scenario.json", """{"name":"Impossible","startDate":{"year":1911,"month":13}}""");
        folder.file("Scenarios/Cut/scenario.json", """{"scenario":{"name":"Cu""");
        folder.file("Scenarios/Nameless/scenario.json", """{"scenario":{"mapW":5}}""");
        shelf.addStubScenario("Good", 1911);

        shelf.updateAvailableScenarios();
        shelf.addStubScenario("Good", 1911);
        shelf.addStubScenario("Faraway", -50);

        Assert.Equal(["Good", "Faraway"], shelf.availableScenarios.Select(scenario => scenario.name));
        Assert.Equal("The Good War", shelf["Good"]!.longName);
        Assert.Equal("50 BC", $"{shelf["Faraway"]!.startDate.date.Year} {shelf["Faraway"]!.startDate.era}");
        Assert.Equal(["Cut", "Impossible", "Nameless"], shelf.invalidScenarios.Order());

        // Reading a scenario must not change the settings of the war that is being played. Only playing it does.
        Assert.Equal(77, SharedData.defaultWinningScore);
        sc.current = shelf["Good"];
        Assert.Equal(15, SharedData.defaultWinningScore);
    }

    [Fact]
    public void A_scenario_whose_texts_are_locked_is_still_listed()
    {
        using var folder = Some.folder();
        Some.war("Red", "Blue");
        var shelf = new ScenarioShelf();
        folder.file("Scenarios/Good/scenario.json", """{"name":"Good"}""");
        string texts = folder.file("Scenarios/Good/localization.csv", "KEY;English\nGood;The Good War");
        Debugger.divert((_, _) => { });

        using var spreadsheet = new FileStream(texts, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        shelf.updateAvailableScenarios();

        Assert.Equal("Good", Assert.Single(shelf.availableScenarios).longName);
    }
}
