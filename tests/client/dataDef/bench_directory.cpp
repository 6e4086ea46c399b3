// How long the directory takes to load, to sort and to answer one keystroke of a search, and how that grows.
#include "dataDef/wqperson.h"
#include "support/benchmarks.h"

#include <algorithm>
#include <QJsonArray>
#include <vector>

namespace {

// Builds the same people on every run. The surname changes with each record, the next character
// every 7 records and the last every 131, so record 7 is 赵芳伟: surname 7, then characters 1 and 0.
QJsonArray peopleJson(int count)
{
    const QString surnames = "王李张刘陈杨黄赵吴周徐孙马朱胡郭何林高罗曾单解";
    const QString names = "伟芳娜敏静丽强磊军洋勇艳杰娟涛明超霞平刚桂英华玉萍红长行";
    QJsonArray people;
    for (int i = 0; i < count; ++i) {
        const QString name = QString(surnames.at(i % surnames.size())) + names.at(i / 7 % names.size()) +
                             names.at(i / 131 % names.size());
        people.append(QJsonObject{{"_id", QString::number(i)}, {"name", name}, {"username", QString("user%1").arg(i)}});
    }
    return people;
}

std::vector<QSharedPointer<WqPerson>> load(const QJsonArray& people)
{
    std::vector<QSharedPointer<WqPerson>> directory;
    directory.reserve(people.size());
    for (const QJsonValue& json : people) {
        directory.push_back(QSharedPointer<WqPerson>::create());
        directory.back()->parse(json.toObject());
    }
    return directory;
}

void loadDirectory(benchmark::State& state)
{
    // The JSON is made before the loop, so only parsing it and freeing the resulting directory are
    // timed.
    const QJsonArray people = peopleJson(state.range(0));
    for (auto _ : state) {
        benchmark::DoNotOptimize(load(people));
    }
}

void sortByPinyin(benchmark::State& state)
{
    const auto directory = load(peopleJson(state.range(0)));
    for (auto _ : state) {
        // Each round sorts a fresh copy, since sorting an already sorted list would measure
        // something else. The copy is part of the measured time.
        auto sorted = directory;
        std::sort(sorted.begin(), sorted.end(),
                  [](const auto& a, const auto& b) { return a->getPinyin() < b->getPinyin(); });
        benchmark::DoNotOptimize(sorted);
    }
}

void searchKeystroke(benchmark::State& state)
{
    const auto directory = load(peopleJson(state.range(0)));
    // One word typed letter by letter, then a Chinese character and a text meant to find nobody.
    // The rounds cycle through all eight, so the reported time is an average over them.
    const QStringList typed{"z", "ze", "zen", "zeng", "zengx", "zengxi", "红", "nobody"};
    int keystroke = 0;
    for (auto _ : state) {
        const QString& text = typed.at(keystroke++ % typed.size());
        benchmark::DoNotOptimize(std::count_if(directory.begin(), directory.end(),
                                               [&text](const auto& person) { return person->searchPerson(text); }));
    }
}

// Each size is four times the one before: a time that grows by much more than four per step is
// worse than linear.
BENCHMARK(loadDirectory)->Arg(5000)->Arg(20000)->Arg(80000)->Unit(benchmark::kMillisecond);
BENCHMARK(sortByPinyin)->Arg(5000)->Arg(20000)->Arg(80000)->Unit(benchmark::kMillisecond);
BENCHMARK(searchKeystroke)->Arg(5000)->Arg(20000)->Arg(80000)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    return runBenchmarks(argc, argv);
}
