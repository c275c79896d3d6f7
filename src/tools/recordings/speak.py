"""Records what the app says: all that has no recording yet, or one of another text or pronunciation.

  speak              brings the recordings up to date
  speak FOLDER       takes a person's recordings from there, which bear the names of those that they replace
  speak --list       tells those names and their texts, sounds and words first, which need a person most
"""

import json
import os
import pathlib
import re
import sys
from concurrent.futures import ThreadPoolExecutor, as_completed

import numpy as np
import soundfile

from pronouncer import Pronouncer
from voice import RATE, Voice, levelled, softened, write

PROJECT = pathlib.Path(__file__).resolve().parents[3]
BUILT = PROJECT / 'build/play/content'
RECORDINGS = PROJECT / 'content/recordings'
BY_A_PERSON = 'by a person'
TEACHING = 'captain', 'characters', 'common-words'  # what teaches in lessons, by lists of phrases


def words():
    """What the word lists tell of each word."""
    return {word: facts for file in ('words', 'nonsense')
            for word, facts in json.loads((BUILT / f'words/{file}.json').read_text())['words'].items()}


def lines():
    """The texts of all that is said, by the names of their recordings."""
    said = {f'wordaudios.{word}.1': facts['audio'] for word, facts in words().items() if 'audio' in facts}
    for file in sorted((BUILT / 'phrases').glob('*.json')):
        for name, text in json.loads(file.read_text()).items():
            if said.setdefault(name, text) != text: sys.exit(f'{file}: "{name}" says something else elsewhere')
    return said


def told():
    """The names of what is told slowly: all stories and books, whose phrases the build collects, and what teaches."""
    lists = [file for file in (BUILT / 'phrases').glob('*.json')
             if file.stem in TEACHING or not (PROJECT / 'content/phrases' / file.name).exists()]
    return {name for file in lists for name in json.loads(file.read_text())}


def origin(name):
    """The text that a recording was made from, and how it was said."""
    file = RECORDINGS / f'{name}.ogg'
    if not file.exists(): return ['', '']
    with soundfile.SoundFile(file) as recording: return recording.comment.split('\n')


def save(name, samples, text, pronunciation):
    unfinished = RECORDINGS / f'{name}.part'
    write(unfinished, samples, f'{text}\n{pronunciation}')
    unfinished.rename(RECORDINGS / f'{name}.ogg')


def take(folder):
    """A person's recordings replace the voice's as long as their texts stand."""
    said = lines()
    for file in sorted(pathlib.Path(folder).iterdir()):
        if file.stem not in said: sys.exit(f'Nothing says "{file.stem}": speak --list has the names')
        samples, rate = soundfile.read(file, always_2d=True)
        spectrum, length = np.fft.rfft(samples.mean(1)), len(samples) * RATE // rate
        resampled = np.fft.irfft(spectrum[:length // 2 + 1], length) * length / len(samples)
        save(file.stem, levelled(softened(resampled, .003, .02)), said[file.stem], BY_A_PERSON)


def to_record():
    """What the voice still says, for a person to read, with an example for each pure sound."""
    said, examples = lines(), {}
    pieces = [(word, *piece) for word, facts in words().items()
              for piece in re.findall(r'([^/]*)-(\w+)', facts['pronunciation'])]
    for word, letters, sound in sorted(pieces, key=lambda piece: piece[1] != piece[2]):  # "v" rather than the f of "of"
        examples.setdefault(said[f'phonemes.{sound}.1'], f'[{letters} as in {word}]')
    first = 'phonemes.', 'letter-names.', 'wordaudios.'
    for name in sorted(said, key=lambda name: (*(not name.startswith(start) for start in first), name)):
        if origin(name)[1] != BY_A_PERSON:
            yield name, re.sub(r'\[\[.*?\]\]', lambda sound: examples.get(sound[0], sound[0][1:-1]), said[name])


def speak():
    said = lines()
    listed = [*(PROJECT / 'content/books/pronunciations.txt').read_text().split(),
              *(facts['pronunciation'] for facts in words().values())]
    pronouncer = Pronouncer(PROJECT / 'content/phrases/voice', listed)
    for file in RECORDINGS.iterdir():
        if file.stem not in said: file.unlink()
    due, slow = {}, told()
    for name, text in said.items():
        pronunciation = pronouncer.pronounce(text, name in slow)
        if origin(name) not in ([text, pronunciation], [text, BY_A_PERSON]): due[name] = text, pronunciation
    if not due: return print('Everything is recorded')
    voice = Voice(PROJECT / 'build/voice/package/voices/bf_emma.bin')

    def record(name):
        text, pronunciation = due[name]
        save(name, voice.say(pronunciation), text, pronunciation)

    pool = ThreadPoolExecutor(len(os.sched_getaffinity(0)))
    try:
        for count, done in enumerate(as_completed([pool.submit(record, name) for name in due]), 1):
            done.result()
            print(f'\rRecorded {count} of {len(due)}', end='', flush=True)
        print()
    except KeyboardInterrupt:
        sys.exit('\nStopped. Run this again to go on.')
    finally:
        pool.shutdown(cancel_futures=True)


if __name__ == '__main__':
    match sys.argv[1:]:
        case []: speak()
        case ['--list']:
            for line in to_record(): print(*line, sep='\t')
        case [folder] if os.path.isdir(folder): take(folder)
        case _: print(__doc__)
