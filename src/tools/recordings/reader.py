"""What the app says, and how each line is read aloud."""

import json
import pathlib
import sys

from pronouncer import Pronouncer

PROJECT = pathlib.Path(__file__).resolve().parents[3]
TABLES = PROJECT / 'content/phrases/voice'
BUILT = PROJECT / 'build/play/content'
TEACHING = 'captain', 'characters', 'common-words'  # what teaches in lessons, by lists of phrases


def words():
    """What the word lists tell of each word."""
    listed = {word: facts for file in ('words', 'nonsense')
              for word, facts in json.loads((BUILT / f'words/{file}.json').read_bytes())['words'].items()}
    for word, facts in listed.items():
        if not isinstance(facts.get('pronunciation'), str): sys.exit(f'The listed word "{word}" has no pronunciation')
    return listed


def pronunciations():
    """How the words of books and of the word lists are said."""
    listed = (PROJECT / 'content/books/pronunciations.txt').read_bytes().decode()
    return listed + ''.join(f' {facts["pronunciation"]}' for facts in words().values())


def lines():
    """The texts of all that is said, by the names of their recordings."""
    said = {f'wordaudios.{word}.1': facts['audio'] for word, facts in words().items() if 'audio' in facts}
    for file in sorted((BUILT / 'phrases').glob('*.json')):
        for name, text in json.loads(file.read_bytes()).items():
            if said.setdefault(name, text) != text: sys.exit(f'{file}: "{name}" says something else elsewhere')
    for name, text in said.items():
        if not isinstance(text, str): sys.exit(f'"{name}" is no text: {json.dumps(text)}')
    return said


def told():
    """The names of what is told slowly: all stories and books, whose phrases the build collects, and what teaches."""
    lists = [file for file in (BUILT / 'phrases').glob('*.json')
             if file.stem in TEACHING or not (PROJECT / 'content/phrases' / file.name).exists()]
    return {name for file in lists for name in json.loads(file.read_bytes())}


def readings(said):
    """How the voice is to say these texts."""
    pronouncer, slow = Pronouncer(TABLES, pronunciations().split()), told()
    read, faults = {}, []
    for name, text in said.items():
        try: read[name] = pronouncer.pronounce(text, name in slow)
        except ValueError as fault: faults.append(f'"{name}" {fault}: "{text}"')
    if faults: sys.exit('\n'.join(faults))
    return read
